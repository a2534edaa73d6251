// The days of teachers and staff: shifts, punches and what others have put right.
import type { Answers } from './kit.mts';

export const staffDays = (): Answers => ({});
