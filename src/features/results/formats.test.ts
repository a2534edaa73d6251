/*
 * Pins the exact text that numbers, grade points and ranks turn into, the colour each list gives a
 * grade, and the totals read from a Result V2 record. The tables pair an input with its full
 * output, so a change in rounding or in a fallback fails on the row it affects.
 */
import {
  fixed,
  formatLedgerGpa,
  formatResultRank,
  getGradeColor,
  ledgerGradeColor,
  reportGradeColor,
  studentGradeColor,
} from './formats';
import { fromResultV2 } from './records';

test('halves are rounded up, and a value that is no number is replaced', () => {
  // 3.15 is stored just below the half, so a plain `toFixed(1)` would give "3.1"; the expected
  // "3.2" needs rounding by the decimal digits.
  expect(
    [3.25, 3.15, 3.65, '3.24', 0, '', ' ', 'absent', null, Number.NaN].map((value) => fixed(value, 1, 'N/A')),
  ).toEqual(['3.3', '3.2', '3.7', '3.2', '0.0', ...Array(5).fill('N/A')]);
  expect(fixed(85.125, 2, '-')).toBe('85.13');
});

// Blank text gives "0.0" because `Number('')` is 0, whereas `fixed` replaces it. 3.999 first
// becomes "4.00" and then loses one zero.
test.each([
  [4, '4.0'],
  [3.6, '3.6'],
  [3.75, '3.75'],
  [2.05, '2.05'],
  [3.125, '3.13'],
  [3.175, '3.18'],
  [3.999, '4.0'],
  ['3.60', '3.6'],
  ['', '0.0'],
  [null, '—'],
  ['none', '—'],
])('a grade point of %j is written %s', (value, text) => expect(formatLedgerGpa(value)).toBe(text));

test.each([
  ['A', 3, '#3'],
  ['B+', '12', '#12'],
  [undefined, 4, '#4'],
  [' ng ', 1, 'No rank'],
  ['Not Graded', 2, 'No rank'],
  ['B', 2.5, 'No rank'],
  ['B', 0, 'No rank'],
  ['B', null, 'No rank'],
  ['B', undefined, 'No rank'],
])('grade %j with rank %j reads %s', (grade, rank, text) => expect(formatResultRank(grade, rank)).toBe(text));

test('every list colours grades by its own rule', () => {
  const grades = ['a', 'B+', 'c+', 'F', 'NG', 'NOT GRADED', null];
  const rules = { studentGradeColor, getGradeColor, reportGradeColor, ledgerGradeColor };
  // The ledger rule is the one that minds case: "a" gets its default grey, while the others
  // upper-case the grade first.
  expect(Object.fromEntries(Object.entries(rules).map(([name, rule]) => [name, grades.map(rule)]))).toEqual({
    studentGradeColor: ['#34C759', '#007AFF', '#FF9500', '#8E8E93', '#8E8E93', '#34C759', '#8E8E93'],
    getGradeColor: ['#10B981', '#3B82F6', '#F59E0B', '#94A3B8', '#94A3B8', '#10B981', '#94A3B8'],
    reportGradeColor: ['#16A34A', '#2563EB', '#D97706', '#DC2626', '#64748B', '#16A34A', '#64748B'],
    ledgerGradeColor: ['#6b7280', '#3B82F6', '#6b7280', '#DC2626', '#9ca3af', '#6b7280', '#6b7280'],
  });
});

test('the total of a Result V2 subject is the sum of its theory and internal marks, for students and for parents', () => {
  // The attendance mark 5 and the project mark 10 already make up the internal 15, so the total is
  // 40 + 15 = 55 and not 70.
  const subject = {
    theoryObtained: '40',
    attendanceMark: '5',
    projectMark: 10,
    internalObtained: '15',
    finalGrade: 'B',
  };
  const read = (reader: 'student' | 'parent') => fromResultV2({ gpaGrade: 'B', subjects: [subject] }, reader);
  expect([read('student'), read('parent')]).toMatchObject([
    { totalGrade: 'B', subjects: [{ totalMark: 55, theoryGrade: 'B' }] },
    { totalGrade: 'B', subjects: [{ totalMark: 55, theoryGrade: null }] },
  ]);
});
