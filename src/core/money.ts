// The server sends money as a number or as a text, and sums of either.

type Money = number | string | null | undefined;

/** The number that was meant; what can't be read counts nothing. */
export function amount(value: Money) {
  const number = typeof value === 'string' && !value.trim() ? 0 : Number(value ?? 0);
  return Number.isFinite(number) ? number : 0;
}

/** A computed sum to the paisa: 0.1 + 0.2 is 0.3. */
export const rounded = (sum: number) => Math.round((sum + Math.sign(sum) * Number.EPSILON * Math.abs(sum)) * 100) / 100;

/** "NPR 1234.50" */
export const npr = (value: Money) => `NPR ${rounded(amount(value)).toFixed(2)}`;

/** "NPR 1,23,456.50" */
export const nprGrouped = (value: Money) =>
  `NPR ${rounded(amount(value)).toLocaleString('en-IN', { minimumFractionDigits: 2, maximumFractionDigits: 2 })}`;

/** "Rs. 300.3" */
export const rs = (value: Money) => `Rs. ${rounded(amount(value))}`;
