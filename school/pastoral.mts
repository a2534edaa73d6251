// Observations and home visits.
import type { Answers } from './kit.mts';

export const pastoral = (): Answers => ({});
