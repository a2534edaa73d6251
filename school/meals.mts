// Lunch orders, kept by person.
import type { Answers } from './kit.mts';

export const meals = (): Answers => ({});
