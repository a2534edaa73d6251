// The server sends money as a number or as a text. The school server for development reads this file too, so it imports only files that
// import nothing.
import { latinDigits } from '../ui/text.ts';

type Money = number | string | null | undefined;

/** A number with commas between its groups, such as "2,500.50" or "12,34,567". */
const GROUPED = /^[+-]?\d{1,3}(,\d{2,3})*,\d{3}(\.\d*)?$/;
const textIn = (value: Money) => String(value ?? '').trim();

/** The number in a value from the server; undefined if that is empty or a word. */
export function numberIn(value: Money) {
  const text = textIn(value);
  const number = text ? Number(GROUPED.test(text) ? text.replaceAll(',', '') : text) : Number.NaN;
  return Number.isFinite(number) ? number : undefined;
}

const DECIMAL = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

/**
 * The number that somebody has typed, in Latin or Nepali digits. Undefined for anything else, such as "1,000", "AB" or "0x10": refuse
 * that with a reason, and never send it as 0 or null.
 */
export function typedNumber(text: string) {
  const latin = latinDigits(text).trim();
  return DECIMAL.test(latin) ? numberIn(latin) : undefined;
}

/**
 * Reads a typed mark, full mark or points. A comma is a decimal point here, so "7,5" is 7.5. Undefined for "1,000", which may mean a
 * thousand, and for "1e1", which is a typing mistake.
 */
export const typedMark = (text: string) =>
  /,\d{3}\s*$|e/i.test(latinDigits(text)) ? undefined : typedNumber(text.replace(',', '.'));

/** The number in a value from the server, or 0 if there is none. */
export const amount = (value: Money) => numberIn(value) ?? 0;

/** The same for sums, except that a text without a number gives NaN: nobody may read that nothing is owed then. */
export const sumIn = (value: Money) => numberIn(value) ?? (textIn(value) ? Number.NaN : 0);

/** Writes a sum, or "—" if it can't be read. */
export function writeSum(value: Money, write: (sum: number) => string) {
  const sum = sumIn(value);
  return Number.isNaN(sum) ? '—' : write(sum);
}

/** Rounds a computed sum to the paisa, or to other decimals, so that 0.1 + 0.2 gives 0.3. Halves are rounded up: 1.005 gives 1.01. */
export function rounded(sum: number, decimals = 2) {
  const unit = 10 ** decimals;
  return (Math.sign(sum) * Math.round(Math.abs(sum) * (1 + Number.EPSILON) * unit)) / unit + 0;
}

/** "3.20" with two decimals. `toFixed` alone would round 3.15 to 3.1, since computers store 3.15 as a slightly smaller number. */
export const withDecimals = (number: number, decimals: number) => rounded(number, decimals).toFixed(decimals);

/** The sum that was typed; 0 for what nobody can pay, such as "1,000", "0x10" or parts of a paisa. */
export function readSum(text: string) {
  const sum = typedNumber(text) ?? 0;
  return sum === rounded(sum) ? Math.max(0, sum) : 0;
}

/** The sum of what `read` finds in the rows; NaN if one of them can't be read. */
export const sumOf = <Row>(rows: readonly Row[] | null | undefined, read: (row: Row) => Money) =>
  rounded((rows ?? []).reduce((sum, row) => sum + sumIn(read(row)), 0));

/** "NPR 1234.50" */
export const npr = (value: Money) => writeSum(value, (sum) => `NPR ${withDecimals(sum, 2)}`);

/** "NPR 1,23,456.50": the last three digits, then groups of two. */
export const nprGrouped = (value: Money) => npr(value).replace(/(\d)(?=(\d\d)+\d\.)/g, '$1,');

/** "Rs. 300.3" */
export const rs = (value: Money) => writeSum(value, (sum) => `Rs. ${rounded(sum)}`);
