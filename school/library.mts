// Books and who has them.
import type { Answers } from './kit.mts';

export const library = (): Answers => ({});
