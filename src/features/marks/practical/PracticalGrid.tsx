/*
 * Three requests feed this grid: results give the students, evaluation details give the criteria
 * as columns, and a third gives the stored marks. They meet in a register with one text for each
 * pair of student and criterion, which the cells show and change. The register gets no data until
 * all three have arrived, because its cells are built from students and columns. Saving checks the
 * texts, sends those that the register hands over, and ends editing if it succeeds.
 */
import FileQuestion from 'lucide-react-native/icons/file-question-mark';
import Lock from 'lucide-react-native/icons/lock';
import Pencil from 'lucide-react-native/icons/pencil';
import Save from 'lucide-react-native/icons/save';
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { FIND_RESULT } from '@/api/teacher';
import type { Order } from '@/common/people/students';
import { useAuth } from '@/core/auth';
import { amount } from '@/core/money';
import { failureOf, Outdated, type Received, useAsk } from '@/data/ask';
import { useRegister } from '@/data/register';
import { useSend } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { inkOf, Spacing, Tones } from '@/ui/tokens';
import { MarkCell } from '../cells';
import { GET_CURRICULAM_EVALUATION_DETAILS, GET_EVALUATION_MARKS, UPSERT_EVALUATION_MARKS } from '../documents';
import { MarksGrid } from '../MarksGrid';
import { areMarks, asWritten } from '../numbers';
import { SavingSheet } from '../SavingSheet';
import { cellId, ORDERS, ordered, rosterFrom } from '../students';

const BLUE = Tones.blue.icon;

/**
 * These five ids are gathered as `selection`, which is the input of two queries, the source of the
 * register's key and a part of each mark sent. A new prop that isn't taken out by name in
 * `PracticalGrid` would end up in all of these.
 */
type PracticalGridProps = Record<'examId' | 'classId' | 'sectionId' | 'subjectId' | 'academicYearId', string> & {
  /** Whether the deadline has passed. */
  locked: boolean;
  /** Whether the deadline is known. No marks can be saved before that. */
  savable: boolean;
  /** `order` and `editing` are held by the screen around this grid, so that they stay the same when another subject is chosen. */
  order: Order;
  onOrder: (order: Order) => void;
  editing: boolean;
  onEditing: (on: boolean) => void;
};

/** The practical marks of a subject, with a row for each student and a column for each criterion. */
export function PracticalGrid({
  locked,
  savable,
  order,
  onOrder,
  editing,
  onEditing,
  ...selection
}: PracticalGridProps) {
  // Criteria are asked for without the examination, so that request takes only class, section,
  // subject and year.
  const { examId, ...evaluated } = selection;
  const fresh = { fetchPolicy: 'no-cache', whole: true } as const;
  const found = useAsk({ query: FIND_RESULT, variables: { input: selection }, ...fresh });
  const details = useAsk({
    query: GET_CURRICULAM_EVALUATION_DETAILS,
    variables: { input: evaluated },
    orNull: true,
    ...fresh,
  });
  const roster = useRoster(GET_EVALUATION_MARKS, selection);

  // Sorting moves only the rows. Cells are found by student id and not by position, so a new order
  // can't move a mark to another student.
  const students = ordered(rosterFrom(found.data?.findResult.results), order);
  const { evaluationId, criteria } = details.data?.getCurriculamEvaluationDetails ?? {};
  // The criterion's id is a part of the cell id. Two criteria without one would share a cell for
  // each student, so such criteria get no column.
  const columns = (criteria ?? []).filter((one) => one.criteriaId);
  // The key differs for each selection, so the texts of one subject are kept apart from those of
  // another. `Object.values` follows the order in which the props are passed, so that order is a
  // part of the key.
  const register = useRegister({
    owner: useAuth().userDetails?.id,
    key: ['practical', ...Object.values(selection)].join(' '),
    data: found.data && details.data ? roster.data : undefined,
    // Gives a text for each cell of the grid, empty where no mark is stored. Marks of students or
    // criteria outside the grid are dropped. `asWritten` brings a stored "7.50" to "7.5", the same
    // form in which typed texts are sent, so that the two can be compared.
    read(data: Received<ResultOf<typeof GET_EVALUATION_MARKS>>) {
      const marks = data.getEvaluationMarks.marks ?? [];
      const stored = new Map(
        marks.map((one) => [
          cellId(one.criteriaId ?? '', one.studentId ?? ''),
          asWritten(String(one.obtainMark ?? '')),
        ]),
      );
      return students.flatMap(({ studentId }) =>
        columns.map(({ criteriaId }) => {
          const id = cellId(criteriaId ?? '', studentId);
          return [id, stored.get(id) ?? ''] as const;
        }),
      );
    },
    cycle: [],
    // For an emptied cell nothing is sent, so the server keeps the mark that it has.
    asSent: (text) => asWritten(text) || undefined,
  });
  const [send] = useSend(UPSERT_EVALUATION_MARKS, {
    done: ['Success', 'Evaluation marks saved successfully'],
    refused: ['Error', 'Failed to save'],
    failed: ['Error', 'Failed to save evaluation marks'],
    as: 'toast',
  });

  // The checks go from what blocks the whole grid to what is wrong in single cells, and each one
  // ends with its own message.
  async function save() {
    if (locked) return tell('Deadline Passed', 'The submission deadline has passed. Marks entry is disabled.');
    if (!evaluationId || !columns.length) return tell('Error', 'Evaluation criteria not loaded');
    if (!students.length) return tell('Error', 'No students found');
    // This has to come before sending: `asWritten` leaves a text such as "AB" as it is, and
    // `Number` would turn it into NaN below.
    if (!areMarks(register, students)) return;
    if (!register.saving().marks.size) return tell('Warning', 'No marks to save');
    // `given` holds the texts to send of the one register in the list. Cells that it lacks are
    // skipped, so `{ 'oral 123' → '7.5' }` sends a single mark with `obtainMark` 7.5, however many
    // students there are.
    const isSaved = await roster.saveRegister([register], (_, arrived, [given]) => {
      const marks = students.flatMap(({ studentId }) =>
        columns.flatMap(({ criteriaId }) => {
          const mark = given.get(cellId(criteriaId ?? '', studentId));
          return mark === undefined
            ? []
            : [{ ...selection, studentId, evaluationId, criteriaId: criteriaId ?? '', obtainMark: Number(mark) }];
        }),
      );
      return send({ input: { marks } }, { arrived });
    });
    // After a failed save the grid stays in editing, so the teacher can try again.
    if (isSaved) onEditing(false);
  }

  // A failure of any of the three requests takes the place of the grid, even if the other two have
  // arrived.
  const failure = failureOf(found, details, roster);
  // `editing` is held outside and can still be true when the deadline passes, so the cells need
  // both conditions to close in time.
  const isOpen = editing && !locked;
  // Editing is looked at first: if the deadline passes meanwhile, the button still says "Save
  // Changes" but is disabled. An unknown deadline blocks only saving, so editing can already
  // begin.
  const edit = editing
    ? { label: 'Save Changes', icon: Save, disabled: locked || !savable, onPress: save }
    : locked
      ? { label: 'Edit Disabled', icon: Lock, disabled: true, onPress: () => {} }
      : { label: 'Edit Marks', icon: Pencil, disabled: false, onPress: () => onEditing(true) };
  return (
    <>
      <Line wrap apart style={{ padding: Spacing.md, paddingBottom: 0 }}>
        <ChipRow label="Sort by" items={ORDERS} value={order} onSelect={onOrder} color={inkOf(BLUE)} />
        <Button
          {...edit}
          busy={roster.saving}
          busyLabel="Saving..."
          color={BLUE}
          style={{ minHeight: 44, flexGrow: 1 }}
        />
      </Line>
      {failure ? (
        <ErrorScreen {...failure} />
      ) : !found.data || !details.data || !roster.data ? (
        <Placeholder text="Loading..." color={BLUE} />
      ) : !students.length ? (
        <Placeholder icon={Users} title="No students found" />
      ) : !columns.length ? (
        <Placeholder icon={FileQuestion} title="No evaluation criteria found for this subject" />
      ) : (
        <View style={{ flex: 1 }}>
          <Outdated asked={roster} />
          <MarksGrid
            names={200}
            students={students}
            register={register}
            taken={Boolean(roster.data.getEvaluationMarks.marks?.length)}
            columns={columns.map(({ criteriaId, criteriaName, weightage }) => ({
              id: criteriaId ?? '',
              title: criteriaName ?? '',
              text: `(FM: ${weightage ?? 0})`,
              width: 90,
              // `amount` is needed because the weightage can come as a text such as "5", while the
              // cell compares numbers. The heading and the message show it as it came, or 0 if
              // there is none.
              cell: (student) => (
                <MarkCell
                  register={register}
                  student={student}
                  column={criteriaId ?? ''}
                  label={criteriaName ?? ''}
                  editable={isOpen}
                  fullMark={amount(weightage)}
                  tooHigh={`Marks cannot exceed ${weightage ?? 0} for ${criteriaName ?? ''}`}
                />
              ),
            }))}
          />
        </View>
      )}
      <SavingSheet open={roster.saving} title="Saving Marks..." />
    </>
  );
}
