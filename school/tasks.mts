// Tasks with their notes, files and deadlines.
import type { Answers } from './kit.mts';

export const tasks = (): Answers => ({});
