// Leave notes: filed by one, decided by another.
import type { Answers } from './kit.mts';

export const leave = (): Answers => ({});
