// What parents write to the school, under which categories and on which days.
import type { Answers } from './kit.mts';

export const feedback = (): Answers => ({});
