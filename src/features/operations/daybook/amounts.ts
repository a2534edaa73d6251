import { amount, numberIn, writeSum } from '@/core/money';

type Amount = number | string | null | undefined;

/** Writes a number of the day, or "—" when the server doesn't give it. */
export const formatCount = (value: Amount) => String(numberIn(value) ?? '—');

const UNITS = [
  [100_000, 'L'],
  [1000, 'K'],
] as const;

/** Writes a sum as "₹950", "₹12.3K" or "₹1.5L". Negative sums are not shortened. */
export const formatDaybookAmount = (value: Amount) => (value == null ? '—' : writeSum(value, shortened));

function shortened(sum: number) {
  const [size, letter] = UNITS.find(([unit]) => sum >= unit) ?? [];
  if (!size) return `₹${Math.sign(sum) * Math.round(Math.abs(sum)) || 0}`;
  // Multiplies before it divides: 1150 / 1000 would be a little below 1.15 and round to 1.1.
  return `₹${(Math.round((sum * 10) / size) / 10).toFixed(1)}${letter}`;
}

/** The share of a part in percent; 0 when the whole is 0. */
export const shareOf = (part: Amount, whole: Amount) => (amount(whole) ? (amount(part) * 100) / amount(whole) : 0);
