import { numberIn, withDecimals } from '@/core/money';
import { byWord } from '@/ui/text';
import { Colors, Deep, Tones, Vivid } from '@/ui/tokens';

export type Amount = number | string | null | undefined;
type Grade = string | null | undefined;

export const isAbove0 = (value: Amount) => (numberIn(value) ?? 0) > 0;
export const addUp = (...values: Amount[]) => values.reduce<number>((sum, value) => sum + (numberIn(value) ?? 0), 0);

/** Writes a number with a fixed number of decimals, such as "85.10". A value that is no number gives the text `missing`. */
export function fixed(value: Amount, decimals: number, missing: string) {
  const number = numberIn(value);
  return number === undefined ? missing : withDecimals(number, decimals);
}

/** Writes a grade point with one decimal, or with two if it needs them: "4.0", "3.6", "3.75". */
export function formatLedgerGpa(value: Amount) {
  const number = value == null ? Number.NaN : Number(value);
  return Number.isFinite(number) ? withDecimals(number, 2).replace(/0$/, '') : '—';
}

/** Writes a rank as "#3". A student with the grade "NG" (not graded) has no rank. */
export function formatResultRank(grade: Grade, rank: Amount) {
  const place = Number(rank);
  const isGraded = !/^\s*(NG|NOT GRADED)\s*$/i.test(grade ?? '');
  return isGraded && Number.isInteger(place) && place > 0 ? `#${place}` : 'No rank';
}

/** Makes a function that gives the colour of the first letter in `colors` that a grade contains. Without one it gives `other`. */
const byLetter = (colors: Record<string, string>, other: string) => (grade: Grade) =>
  Object.entries(colors).find(([letter]) => grade?.toUpperCase().includes(letter))?.[1] ?? other;

export const studentGradeColor = byLetter({ A: Vivid.green, B: Vivid.blue, C: Vivid.orange, D: Vivid.red }, Vivid.grey);
export const getGradeColor = byLetter(
  { A: Colors.success, B: Colors.info, C: Colors.warning, D: Colors.error },
  Colors.textTertiary,
);
export const reportGradeColor = byLetter(
  { A: Vivid.leaf, B: Tones.blue.icon, C: Tones.amber.icon, D: Tones.red.icon, F: Tones.red.icon },
  Deep.grey,
);

/** The colours of grades in ledgers, where "A+" and "A" have different ones. */
const ledgerColor = byWord({
  'A+': '#22c55e',
  A: Vivid.leaf,
  'B+': Colors.info,
  B: Deep.blue,
  'C+': Colors.warning,
  C: Tones.amber.icon,
  D: Colors.error,
  F: Tones.red.icon,
  NG: '#9ca3af',
});
export const ledgerGradeColor = (grade: Grade) => ledgerColor(grade) ?? '#6b7280';
