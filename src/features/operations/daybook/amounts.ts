import { amount } from '@/core/money';

type Amount = number | string | null | undefined;

/** A figure of the day; "—" when the server doesn't say. */
export const formatCount = (value: Amount) => (value == null ? '—' : String(amount(value)));

const UNITS = [
  [100_000, 'L'],
  [1000, 'K'],
] as const;

/** "₹950", "₹12.3K" or "₹1.5L"; sums below zero are written out. */
export function formatDaybookAmount(value: Amount) {
  if (value == null) return '—';
  const sum = amount(value);
  const [size, letter] = UNITS.find(([unit]) => sum >= unit) ?? [];
  if (!size) return `₹${Math.sign(sum) * Math.round(Math.abs(sum)) || 0}`;
  // Multiplied first: 1150 / 1000 lies a little below 1.15.
  return `₹${(Math.round((sum * 10) / size) / 10).toFixed(1)}${letter}`;
}

/** How much of the whole a part is, in percent; 0 of nothing. */
export const shareOf = (part: Amount, whole: Amount) => (amount(whole) ? (amount(part) * 100) / amount(whole) : 0);
