// Live classes around the lessons of a day.
import type { Answers } from './kit.mts';

export const liveClasses = (): Answers => ({});
