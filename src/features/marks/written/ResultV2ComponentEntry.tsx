/*
 * Draws and saves the Result V2 marks of one component, with a mark and an absence for each
 * student. The setup gives the full marks, the exam setting tells whether the marks are converted
 * from evaluations, and the roster holds the stored marks. Those feed one register per component,
 * and the cells edit the register of the component in front. A save checks the register, loads the
 * marks again and joins the fresh marks of the other tabs with the ones from the register.
 */
import Info from 'lucide-react-native/icons/info';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import Users from 'lucide-react-native/icons/users';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { useAuth } from '@/core/auth';
import { amount } from '@/core/money';
import { failureOf, type Received, useAsk } from '@/data/ask';
import { useRegister } from '@/data/register';
import { type Outcome, useSend } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { Card, Column, Line } from '@/ui/Card';
import { confirm } from '@/ui/dialogs';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { IconSquare } from '@/ui/IconRows';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AbsentCell, MarkCell } from '../cells';
import { RESULT_V2_EXAM_SETTING, RESULT_V2_MARKS, RESULT_V2_SETUP, SAVE_RESULT_V2_MARKS } from '../documents';
import { MarksGrid } from '../MarksGrid';
import { areMarks, markOrAbsence } from '../numbers';
import { SaveFooter } from '../SaveButton';
import { cellId, type Student, SWITCHED_ON } from '../students';
import { components, type ResultV2ComponentKind } from './components';

type Data = Received<ResultOf<typeof RESULT_V2_MARKS>>;
/**
 * Keeps "no mark" apart from the mark 0: null and undefined give null, while "12" gives 12.
 */
const numberOf = (mark: string | number | null | undefined) => (mark == null ? null : amount(mark));
/** Gives a function that finds all marks of a student. */
function marksIn(data: Data | undefined) {
  const found = new Map(data?.resultV2Marks.marks?.map((one) => [one.studentId, one]));
  return (studentId: string) => {
    // A student without a stored row gets null marks and no absence, so callers need no check of
    // their own. The same holds while nothing has loaded.
    const { attendanceMark, projectMark, writtenMark, absent } = found.get(studentId) ?? {};
    return {
      attendanceMark: numberOf(attendanceMark),
      projectMark: numberOf(projectMark),
      writtenMark: numberOf(writtenMark),
      absent: Boolean(absent),
    };
  };
}
type ResultV2ComponentEntryProps = Record<'examId' | 'classId' | 'sectionId' | 'subjectId' | 'subjectName', string> & {
  component: ResultV2ComponentKind;
  /** The students, already sorted. */
  students: readonly Student[];
  rosterLoading: boolean;
  /**
   * Whether marks may be typed at all. Converted marks stay locked even when this is true.
   */
  editable: boolean;
  head: ReactElement;
  /** Whether the deadline is known. No marks can be saved before that. */
  savable: boolean;
  /** False while the written marks are in front. What was typed here stays. */
  shown: boolean;
};

/** The grid for the marks of one `component`: attendance or project. Marks that were typed for the other one are kept. */
export function ResultV2ComponentEntry({
  component,
  examId,
  classId,
  sectionId,
  subjectId,
  subjectName,
  students,
  rosterLoading,
  editable,
  head,
  savable,
  shown,
}: ResultV2ComponentEntryProps) {
  // Full marks and conversion decide what may be typed, so both are read past the Apollo cache.
  const fresh = { fetchPolicy: 'no-cache', whole: true } as const;
  const setup = useAsk({ query: RESULT_V2_SETUP, variables: { input: { examId, classId } }, ...fresh });
  const setting = useAsk({ query: RESULT_V2_EXAM_SETTING, variables: { examId }, orNull: true, ...fresh });
  const room = { examId, classId, sectionId, subjectId };
  const roster = useRoster(RESULT_V2_MARKS, { input: room }, subjectName);
  // Stays undefined when the setup has no entry for this subject. The grid is then replaced by the
  // "not configured" notice.
  const full = setup.data?.resultV2Setup.settings?.find((one) => one.subjectId === subjectId);
  // Gives a pair: the label to show and the name of the field with the full mark. Any level but
  // "secondary" counts as basic, also while the setup is loading. For a secondary class,
  // attendance becomes "Participation" and reads `participationFullMark`.
  const namesOf = (kind: ResultV2ComponentKind) =>
    components[kind][full?.classLevel === 'secondary' ? 'secondary' : 'basic'];
  const fullMarkOf = (kind: ResultV2ComponentKind) => amount(full?.[namesOf(kind)[1]]);
  // Both registers are made on every render, whichever component is in front. Hooks can't be
  // called conditionally, and this is also how marks typed for the other component are kept.
  const registers = {
    attendance: useComponentRegister('attendance', room, students, roster.data, fullMarkOf('attendance')),
    project: useComponentRegister('project', room, students, roster.data, fullMarkOf('project')),
  };
  const [send] = useSend(SAVE_RESULT_V2_MARKS);
  // Must stay below the hooks: React needs the same ones on every render, and the registers have
  // to live on while the grid is hidden.
  if (!shown) return null;

  const kind = components[component];
  const register = registers[component];
  const [label] = namesOf(component);
  const fullMark = fullMarkOf(component);
  // A missing exam setting or an empty list of evaluations counts as not converted.
  const isConverted = Boolean(setting.data?.resultV2ExamSetting?.[kind.evaluations]?.length);
  const open = editable && !isConverted;
  // These are the marks as last loaded, good for the question below. The entries are built from
  // marks loaded during the save.
  const stored = marksIn(roster.data);

  async function save() {
    if (!full || fullMark <= 0) return toast('error', 'Result V2 is not configured for this subject');
    if (!areMarks(register, students)) return;
    // An absence counts on all tabs. A student who was marked as absent on another one may still have a mark here, and the save deletes it.
    const emptied = students.filter(({ studentId }) => {
      // For example, a student stored as absent with a project mark of 12 counts on the project
      // tab. One who was switched to absent only now does not, since `before.absent` is still
      // false.
      const before = stored(studentId);
      return (
        register.markOf(cellId('absent', studentId)) === SWITCHED_ON && before.absent && before[kind.mark] !== null
      );
    }).length;
    const question = `${emptied} absent ${emptied === 1 ? 'student has' : 'students have'} a stored ${label.toLowerCase()} mark. It will be emptied.`;
    if (emptied && !(await confirm('Empty the marks of absent students?', question, 'Save'))) return;
    const words: Outcome = {
      done: ['Success', `${label} marks saved`],
      refused: ['Error', 'Failed to save marks'],
      as: 'toast',
    };
    // Only the register in front is handed over, so marks typed for the other component stay
    // unsaved and are not sent.
    await roster.saveRegister([register], async (latest, arrived, [marks]) => {
      // An entry contains all marks of a student. Those of the other tabs are sent as they were just loaded, so that they don't change.
      const now = marksIn(latest);
      // Entries are made for all students, including those whose cells were not touched.
      const entries = students.map(({ studentId }) => {
        const mark = marks.get(cellId('mark', studentId));
        const absent = marks.get(cellId('absent', studentId)) === SWITCHED_ON;
        // The order matters: the loaded marks come first, then the absence and this component's
        // mark replace theirs. With a typed 0, a stored project mark of 12 and a written mark of
        // 66, the entry has 0, 12 and 66. The text "0" is not empty and so becomes the number 0,
        // while an empty cell becomes null.
        return { ...now(studentId), studentId, absent, [kind.mark]: mark ? Number(mark) : null };
      });
      return send({ input: { ...room, entries } }, { words, arrived });
    });
  }

  const failure = failureOf(setup, setting, roster);
  const waits = rosterLoading || !setup.data || !setting.data || !roster.data;
  // The cases are told apart in this order: failure, loading, no setup, no students. Loading has
  // to come before the last two, or an unfinished load would read as a missing setup or an empty
  // class. The head stays on screen in each of them.
  if (failure || waits || !full || !students.length)
    return (
      <>
        {head}
        {failure ? (
          <ErrorScreen {...failure} />
        ) : waits ? (
          <Placeholder text={`Loading ${label.toLowerCase()} marks...`} />
        ) : full ? (
          <Placeholder
            icon={Users}
            title="No students found"
            text="There are no students for this class, section and exam combination."
          />
        ) : (
          <Placeholder
            icon={TriangleAlert}
            title="Result V2 not configured"
            text="Full marks for this subject have not been provisioned for Result V2. Set them up in the Result V2 setup screen first."
          />
        )}
      </>
    );

  // One stored mark of this component is enough, and a 0 counts as one. An absence alone does not.
  const isTaken = students.some(({ studentId }) => stored(studentId)[kind.mark] !== null);
  const cell = { register, editable: open };
  return (
    <>
      <MarksGrid
        students={students}
        columns={[
          {
            id: 'mark',
            title: label,
            text: `FM ${fullMark}`,
            width: 104,
            cell: (student) => (
              <MarkCell
                {...cell}
                student={student}
                column="mark"
                label={label}
                fullMark={fullMark}
                tooHigh={`${label} marks cannot exceed ${fullMark}`}
              />
            ),
          },
          { id: 'absent', title: 'Absent', width: 72, cell: (student) => <AbsentCell {...cell} student={student} /> },
        ]}
        register={register}
        taken={isTaken}
        head={
          <>
            {head}
            <View style={{ padding: Spacing.md, paddingBottom: 0 }}>
              <Card framed style={{ padding: Spacing.md }}>
                <Line>
                  <IconSquare icon={kind.icon} tone="emerald" />
                  <Column>
                    <Words strong lines={2}>
                      {joinParts([`${label} marks`, subjectName], ' – ')}
                    </Words>
                  </Column>
                  <Pill text={`FM ${fullMark}`} tone="emerald" />
                </Line>
                {isConverted ? (
                  <Line top style={{ padding: Spacing.sm, backgroundColor: Tones.amber.bg }}>
                    <Info size={16} color={Tones.amber.ink} />
                    <Column>
                      <Words size="sm" color={Tones.amber.ink}>
                        {`${label} marks are converted automatically from the selected ${label.toLowerCase()} evaluations, so direct entry is disabled here.`}
                      </Words>
                    </Column>
                  </Line>
                ) : (
                  <Words size="sm" quiet>
                    {`Enter marks out of ${fullMark} for each student. Use the absent switch to leave the marks of an absent student empty.`}
                  </Words>
                )}
              </Card>
            </View>
          </>
        }
      />
      <SaveFooter label={`Save ${label} Marks`} onSave={save} saving={roster.saving} disabled={!open || !savable} />
    </>
  );
}

/** The register of one component. It holds each student's mark and absence. */
function useComponentRegister(
  component: ResultV2ComponentKind,
  room: Record<string, string>,
  students: readonly Student[],
  data: Data | undefined,
  fullMark: number,
) {
  // The key joins the component and the ids, such as "attendance e c s maths", so each component
  // and room has its own register for the user. It follows the order of the fields in `room`;
  // another order there would give another key.
  return useRegister({
    owner: useAuth().userDetails?.id,
    key: [component, ...Object.values(room)].join(' '),
    data,
    // Turns the stored marks into cell texts, two per student: 12 becomes "12", no mark becomes an
    // empty text, and an absence becomes `SWITCHED_ON`. The cell ids must match those that `save`
    // looks up, or it would send empty marks.
    read(data) {
      const stored = marksIn(data);
      return students.flatMap(({ studentId }) => {
        const { absent, ...marks } = stored(studentId);
        const mark = marks[components[component].mark];
        return [
          [cellId('mark', studentId), String(mark ?? '')],
          [cellId('absent', studentId), absent ? SWITCHED_ON : ''],
        ] as const;
      });
    },
    cycle: [],
    asSent: markOrAbsence(fullMark),
  });
}
