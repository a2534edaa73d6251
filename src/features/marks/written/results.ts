// Reads and checks the written marks of one subject, builds what is sent, and tells whether the server has stored that.
import type { ResultOf, VariablesOf } from '@/api/graphql';
import type { CREATE_OR_UPDATE_RESULT, FIND_RESULT, GET_FULL_MARKS_FOR_A_SUBJECT } from '@/api/teacher';
import { amount, numberIn } from '@/core/money';
import { asWritten } from '../numbers';
import { cellId } from '../students';

type Answer<Data> = NonNullable<Data>;
export type SavedResultRow = Answer<Answer<ResultOf<typeof FIND_RESULT>['findResult']>['results']>[number];
export type SubjectFullMarks = Answer<
  Answer<ResultOf<typeof GET_FULL_MARKS_FOR_A_SUBJECT>['getFullMarksForASubject']>['marks']
>;
type ResultRow = VariablesOf<typeof CREATE_OR_UPDATE_RESULT>['input']['results'][number];

/** Whether a subject has theory and internal marks. In any other subject a student gets a single value, which is a letter or a number. */
export const isGradable = (full: SubjectFullMarks) => full.isGradable !== false;
export const hasInternal = (full: SubjectFullMarks) => amount(full.practicalFullMark) > 0;
export const entryTypeOf = ({ entryType }: SubjectFullMarks) => entryType?.toUpperCase();

/** Whether the school has said what the marks are out of. Without that the app would refuse every mark. */
export const isConfigured = (full: SubjectFullMarks) =>
  numberIn(full.theoryFullMark) !== undefined ||
  (isGradable(full) ? hasInternal(full) : entryTypeOf(full) !== 'NUMBER');

/** The stored text of each cell: of the theory and internal marks, or of the single value. It is null for a mark that was never given. */
export const cellsIn = (results: readonly SavedResultRow[] | null, full: SubjectFullMarks) =>
  (results ?? []).flatMap(({ studentId, theoryObtainMark, practicalObtainMark, nonGradableValue }) => {
    const cell = (column: string, mark: string | number | null) =>
      [cellId(column, studentId ?? ''), mark === null ? null : asWritten(String(mark))] as const;
    if (!isGradable(full)) return [cell('value', nonGradableValue ?? '')];
    const theory = cell('theory', theoryObtainMark);
    return hasInternal(full) ? [theory, cell('internal', practicalObtainMark)] : [theory];
  });

/** Whether the student has any mark yet. */
export const isMarked = (row: SavedResultRow) =>
  row.theoryObtainMark !== null || row.practicalObtainMark !== null || Boolean(row.nonGradableValue);

/** What stands in the cells of one student. Cells that the subject doesn't have are empty texts. */
export type Texts = { studentId: string; theory: string; internal: string; value: string };

/** Why the marks can't be saved; undefined if they can. */
export function obstacle(students: readonly Texts[], full: SubjectFullMarks) {
  const most = amount(full.theoryFullMark);
  if (!isGradable(full)) {
    if (students.some(({ value }) => !value.trim())) return 'Please fill marks for all students';
    const isOutside = ({ value }: Texts) => !(Number(value) >= 0 && Number(value) <= most);
    return entryTypeOf(full) === 'NUMBER' && students.some(isOutside)
      ? `Values must be between 0 and ${most}`
      : undefined;
  }
  const isTooHigh = ({ theory, internal }: Texts) =>
    amount(theory) > most || (hasInternal(full) && amount(internal) > amount(full.practicalFullMark));
  return students.some(isTooHigh) ? 'Some marks exceed the full marks allowed' : undefined;
}

export const buildResultSubmissionRows = (
  students: readonly Texts[],
  subjectId: string,
  full: SubjectFullMarks,
): ResultRow[] =>
  students.map(({ studentId, theory, internal, value }) => {
    const theoryObtainMark = isGradable(full) ? amount(theory) : 0;
    const practicalObtainMark = isGradable(full) && hasInternal(full) ? amount(internal) : 0;
    return {
      studentId,
      subjectId,
      theoryObtainMark,
      practicalObtainMark,
      // Rounded, since a computer adds 12.1 and 7.2 up to 19.299999999999997.
      totalObtainMark: Number((theoryObtainMark + practicalObtainMark).toFixed(6)),
      nonGradableValue: isGradable(full) ? null : value.trim(),
    };
  });

/** Whether the server has exactly the marks that were sent. The server may have marks of more students. Totals are not compared. */
export function areSubmittedResultsPersisted(sent: readonly ResultRow[], results: readonly SavedResultRow[] | null) {
  const found = new Map(results?.map((row) => [row.studentId, row]));
  return sent.every(({ studentId, theoryObtainMark, practicalObtainMark, nonGradableValue }) => {
    const row = found.get(studentId);
    if (!row) return false;
    if (nonGradableValue !== null) return (row.nonGradableValue ?? '').trim() === nonGradableValue;
    return Number(row.theoryObtainMark) === theoryObtainMark && Number(row.practicalObtainMark) === practicalObtainMark;
  });
}
