// Rooms, who sleeps there and what was paid.
import type { Answers } from './kit.mts';

export const hostel = (): Answers => ({});
