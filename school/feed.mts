// The school's feed: posts with their likes, comments and answers.
import type { Answers } from './kit.mts';

export const feed = (): Answers => ({});
