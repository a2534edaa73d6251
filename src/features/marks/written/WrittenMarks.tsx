/*
 * Shows and saves the theory and internal marks of a class, or the single value of each student in
 * a subject without marks. Two answers feed it: the full marks asked for here and the stored marks
 * from the parent's roster, which together fill a register that holds what is typed. Saving checks
 * the register's texts, asks about students without a mark, sends a row for each listed student
 * and then loads the stored marks again to compare. The grid appears only when full marks are
 * configured and there are students; otherwise a placeholder or an error says why not.
 */
import FileQuestion from 'lucide-react-native/icons/file-question-mark';
import Users from 'lucide-react-native/icons/users';
import { type ReactElement, useEffect, useEffectEvent } from 'react';
import type { ResultOf, VariablesOf } from '@/api/graphql';
import { CREATE_OR_UPDATE_RESULT, type FIND_RESULT, GET_FULL_MARKS_FOR_A_SUBJECT } from '@/api/teacher';
import { useAuth } from '@/core/auth';
import { amount } from '@/core/money';
import { explain, type Received, useAsk } from '@/data/ask';
import { type Register, useRegister } from '@/data/register';
import { useSend } from '@/data/send';
import type { useRoster } from '@/data/useRoster';
import { confirm, tell } from '@/ui/dialogs';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { toast } from '@/ui/toast';
import { LetterCell, MarkCell } from '../cells';
import { MarksGrid } from '../MarksGrid';
import { areMarks, asWritten } from '../numbers';
import { SaveFooter } from '../SaveButton';
import { SavingSheet } from '../SavingSheet';
import { cellId, type Student } from '../students';
import {
  areSubmittedResultsPersisted,
  buildResultSubmissionRows,
  cellsIn,
  entryTypeOf,
  hasInternal,
  isConfigured,
  isGradable,
  isMarked,
  obstacle,
  type SubjectFullMarks,
} from './results';

const UNVERIFIED = 'The server responded successfully, but the saved marks could not be verified. Please try again.';

type Data = Received<ResultOf<typeof FIND_RESULT>>;
type Input = VariablesOf<typeof FIND_RESULT>['input'];
type WrittenMarksProps = {
  input: Input;
  /** The server's answer with the stored marks. */
  roster: ReturnType<typeof useRoster<Data, { input: Input }>>;
  students: readonly Student[];
  head: ReactElement;
  editable: boolean;
  /** Whether the deadline is known. No marks can be saved before that. */
  savable: boolean;
  /** False while another tab is in front. What was typed here stays. */
  shown: boolean;
};

/** The grid for theory and internal marks, or for a single value in subjects without marks. */
export function WrittenMarks({ input, roster, students, head, editable, savable, shown }: WrittenMarksProps) {
  const { academicYearId, examId, classId, sectionId, subjectId } = input;
  const asked = useAsk({
    query: GET_FULL_MARKS_FOR_A_SUBJECT,
    variables: { examId, classId, subjectId },
    skip: !examId || !classId || !subjectId,
    whole: true,
  });
  const marks = asked.data?.getFullMarksForASubject.marks;
  // Full marks that aren't configured are treated as absent, which leaves the register without
  // data, stops saving and brings up the placeholder.
  const full = marks && isConfigured(marks) ? marks : undefined;
  // A missing mark is shown and saved as 0. In subjects without marks, a missing value stays empty.
  const none = full && isGradable(full) ? '0' : '';
  // The key joins "written" with the five ids, so each subject, section and examination has a key
  // of its own. Data is held back until the full marks are known, since they decide which cells
  // exist.
  const register = useRegister({
    owner: useAuth().userDetails?.id,
    key: ['written', academicYearId, examId, classId, sectionId, subjectId].join(' '),
    data: full ? roster.data : undefined,
    read: ({ findResult }) => (full ? cellsIn(findResult.results, full) : []),
    cycle: [],
    none,
    // In a subject with marks an emptied cell falls back to "0". In one without marks it stays
    // empty, and `obstacle` then refuses to save.
    asSent: (text) => asWritten(text) || none,
  });
  const results = roster.data?.findResult.results ?? [];
  const [send] = useSend(CREATE_OR_UPDATE_RESULT);

  /** Shows typed marks as they will be sent: "7,5" becomes "7.5", and an emptied cell becomes 0. */
  const tidy = useEffectEvent(() => {
    const { marks } = register.saving();
    for (const id of register.touched()) register.mark(id, marks.get(id) ?? '');
  });
  // `tidy` is an effect event, so it sees the current register without being a dependency. The
  // effect runs when `shown` changes and not at each typed mark.
  useEffect(() => {
    if (!shown) tidy();
  }, [shown]);

  /** Loads the stored marks again. Undefined if that fails. */
  const read = () =>
    roster.refetch().then(
      ({ data }) => data,
      () => undefined,
    );
  async function save() {
    if (!full) return;
    // Single values may be letters, so they skip this check and are left to `obstacle` below.
    if (isGradable(full) && !areMarks(register, students)) return;
    const given = register.saving().marks;
    const texts = textsOf(students, (id) => given.get(id));
    const problem = obstacle(texts, full);
    if (problem) {
      // Each student is checked alone to find whose marks are at fault. That works because
      // `obstacle` refuses a list as soon as one student in it fails.
      register.seek(texts.filter((one) => obstacle([one], full)).map(({ studentId }) => studentId));
      return tell(problem);
    }
    const typed = register.touched();
    // A row is missing if the server has no mark for the student and no cell of that student was
    // touched. Cells are matched by the end of their id, so `cellId` has to put the student's id
    // last, after a space.
    const missing = results.filter((row) => !isMarked(row) && !typed.some((id) => id.endsWith(` ${row.studentId}`)));
    // Two stored rows of the same student count as one.
    const unmarked = new Set(missing.map(({ studentId }) => studentId)).size;
    const question = `${unmarked === 1 ? '1 student has' : `${unmarked} students have`} no mark, and will be saved with 0.`;
    if (unmarked && !(await confirm('Save with marks missing?', question, 'Save'))) return;
    await roster.saveRegister([register], async (_, arrived, [marks]) => {
      const rows = buildResultSubmissionRows(
        textsOf(students, (id) => marks.get(id)),
        subjectId,
        full,
      );
      const answer = await send(
        { input: { examId, classId, sectionId, subjectId, results: rows } },
        { refresh: 'none', words: { refused: ['Error', 'Failed to save results'], as: 'toast' }, arrived },
      );
      // The school may have refused because a student has left the class. With a fresh list the next try leaves that student out.
      if (!answer) return void read();
      // The comparison needs the marks as they are stored after saving. If this load fails there
      // is nothing to compare, and the server's positive answer is taken as it is.
      const latest = await read();
      if (latest && !areSubmittedResultsPersisted(rows, latest.findResult.results)) {
        toast('error', 'Error', UNVERIFIED);
        // From now on the grid shows the marks that the server has stored instead. "Bring back" restores the typed ones.
        register.saving().isOvertaken(latest);
        return false;
      }
      toast('success', 'Success', answer.message || 'Results saved successfully!');
      return true;
    });
  }

  // This comes after the hooks, so a hidden pane keeps its register and its answers while it draws
  // nothing.
  if (!shown) return null;
  if (!full || !students.length) {
    // Loading counts as waiting only while there is no answer yet, so a reload doesn't bring the
    // loading text back.
    const waits = (roster.loading && !roster.data) || (asked.loading && !asked.data);
    return (
      <>
        {head}
        {waits ? (
          <Placeholder text="Loading students..." />
        ) : asked.failed ? (
          <ErrorScreen text={explain(asked.error)} onRetry={asked.refetch} />
        ) : students.length ? (
          <Placeholder
            icon={FileQuestion}
            title="Marks not configured"
            text="Full marks for this subject have not been set up for this exam yet."
          />
        ) : (
          <Placeholder
            icon={Users}
            title="No students found"
            text="There are no students for this class, section and exam combination."
          />
        )}
      </>
    );
  }
  // With 30 rows, 30 marked ones give true below, 12 give 'partly' and 0 give false.
  const marked = results.filter(isMarked).length;
  return (
    <>
      <MarksGrid
        students={students}
        columns={columnsOf(full, register, editable)}
        register={register}
        taken={marked === results.length || (marked > 0 && 'partly')}
        head={head}
      />
      {editable ? <SaveFooter label="Save Marks" onSave={save} saving={roster.saving} disabled={!savable} /> : null}
      <SavingSheet open={roster.saving} title="Submitting Results..." text="Please wait while we save your changes" />
    </>
  );
}

const textsOf = (students: readonly Student[], markOf: (id: string) => string | null | undefined) =>
  students.map(({ studentId }) => {
    // A missing or null mark becomes an empty text, as does a column that the subject doesn't
    // have.
    const textOf = (column: string) => markOf(cellId(column, studentId)) ?? '';
    return { studentId, theory: textOf('theory'), internal: textOf('internal'), value: textOf('value') };
  });

function columnsOf(full: SubjectFullMarks, register: Register<string>, editable: boolean) {
  const cell = { register, editable };
  if (!isGradable(full)) {
    const value = { ...cell, column: 'value', label: 'Value' };
    return [
      {
        id: 'value',
        title: 'Value',
        width: 96,
        // `entryTypeOf` puts the type in capitals, so "letter" also leads to the choice of
        // letters. Another type, or none, gets a cell to type in.
        cell: (student: Student) =>
          entryTypeOf(full) === 'LETTER' ? (
            <LetterCell {...value} student={student} letters={full.allowedLetterGrades ?? []} />
          ) : (
            <MarkCell
              {...value}
              student={student}
              placeholder="Value"
              fullMark={amount(full.theoryFullMark)}
              tooHigh={`Value cannot exceed ${full.theoryFullMark ?? 0}`}
            />
          ),
      },
    ];
  }
  /** `word` is the name of the mark in messages. It differs from the title for internal marks, which messages call practical ones. */
  const column = (id: string, title: string, word: string, fullMark: SubjectFullMarks['theoryFullMark']) => ({
    id,
    title,
    text: `FM ${fullMark ?? 0}`,
    width: 76,
    cell: (student: Student) => (
      <MarkCell
        {...cell}
        student={student}
        column={id}
        label={title}
        fullMark={amount(fullMark)}
        tooHigh={`${word} marks cannot exceed ${fullMark ?? 0}`}
      />
    ),
  });
  // A practical full mark of 25 adds a second column with "FM 25"; with 0 there is only the theory
  // column.
  return [
    column('theory', 'Theory', 'Theory', full.theoryFullMark),
    ...(hasInternal(full) ? [column('internal', 'Internal', 'Practical', full.practicalFullMark)] : []),
  ];
}
