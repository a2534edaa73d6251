// Curriculum, worksheets and materials.
import type { Answers } from './kit.mts';

export const learning = (): Answers => ({});
