// The assistant and its tokens.
import type { Answers } from './kit.mts';

export const assistant = (): Answers => ({});
