// The school bus: its routes, its journeys and the children on it.
import type { Answers } from './kit.mts';

export const bus = (): Answers => ({});
