// Fees and salaries: one ledger behind everybody who reads or books it.
import type { Answers } from './kit.mts';

export const money = (): Answers => ({});
