/*
 * Lists the evaluations of one kind with filters and shows a grid for the marks of the chosen one.
 * The chosen id picks an evaluation out of the loaded list, and its class and section load the
 * students. Both answers together fill a register with two texts per student, one for the mark and
 * one for the absence. The grid cells, the count of evaluated students and the save all work on
 * that register. Saving turns its texts into numbers and sends the whole evaluation again, not
 * just the marks that changed.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import { subjectsTaught, type useTeachingChoices } from '@/common/exams/teachingChoices';
import { useAuth } from '@/core/auth';
import { amount } from '@/core/money';
import { schoolNow } from '@/core/schoolTime';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered, Waiting } from '@/data/ask';
import { type Register, useRegister } from '@/data/register';
import { useSend } from '@/data/send';
import { Card, Line } from '@/ui/Card';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { Pill } from '@/ui/Pill';
import { Spacing } from '@/ui/tokens';
import type { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { AbsentCell, MarkCell } from '../cells';
import { SAVE_RESULT_V2_EVALUATION } from '../documents';
import { MarksGrid } from '../MarksGrid';
import { areMarks, asWritten, markOrAbsence } from '../numbers';
import { SaveFooter } from '../SaveButton';
import { cellId, type Student, SWITCHED_ON } from '../students';
import { EvaluationGroups, ProgressBar } from './EvaluationGroups';
import { type Data, type Evaluations, SAVED, useClassRoster } from './evaluations';
import { percentOf } from './progress';

type EvaluateMarksProps = {
  head: ReactNode;
  evaluations: Evaluations;
  choices: ReturnType<typeof useTeachingChoices>;
  filters: ReturnType<typeof useCascade<'class' | 'subject'>>;
  openClass: string;
  onOpenClass: (classId: string) => void;
  /**
   * Empty while no evaluation is chosen.
   */
  chosen: string;
  onChoose: (evaluationId: string) => void;
};

/**
 * The column is part of the id because a student has two entries, a mark and an absence. Reading,
 * counting and saving must use the same column texts, 'mark' and 'absent', or they look for
 * entries that don't exist.
 */
const idOf = (column: string, { studentId }: Student) => cellId(column, studentId);

/** All evaluations of a kind, and the marks of the chosen one. Its students are those who are in the class section now. */
export function EvaluateMarks({ chosen, evaluations, ...choice }: EvaluateMarksProps) {
  const { academicYearId } = useCurrentAcademicYear();
  // Without a match the fields taken from it are undefined. The class and section then reach
  // `useClassRoster` as empty texts, which makes it skip its request, and neither the progress
  // card nor the save button is shown.
  const evaluation = evaluations.data?.resultV2Evaluations.evaluations?.find((one) => one.evaluationId === chosen);
  const { classId, sectionId, subjectId, title, evaluationType } = evaluation ?? {};
  const fullMark = amount(evaluation?.fullMark);
  const roster = useClassRoster(classId ?? '', sectionId ?? '');
  const { students } = roster;
  // `data` stays empty until the students and the evaluations have both arrived, since `read`
  // joins the two: it takes the students from the roster and their marks from the evaluation.
  const register = useRegister({
    owner: useAuth().userDetails?.id,
    key: chosen && `evaluation ${chosen}`,
    data: roster.data && evaluations.data,
    read(data: Data) {
      const found = data.resultV2Evaluations.evaluations?.find((one) => one.evaluationId === chosen);
      const scores = new Map(found?.scores?.map((one) => [one.studentId, one]));
      // Goes through the roster, not through the stored scores. A student who joined the section
      // later gets two empty entries, and the score of one who left is not read.
      return students.flatMap((student) => {
        // A mark of 0 passes `??` and becomes the text '0', while null or a missing score becomes
        // an empty text. With `||` a zero would look like a mark that was not entered.
        const { obtainedMark, absent } = scores.get(student.studentId) ?? {};
        return [
          [idOf('mark', student), asWritten(String(obtainedMark ?? ''))],
          [idOf('absent', student), absent ? SWITCHED_ON : ''],
        ] as const;
      });
    },
    cycle: [],
    asSent: markOrAbsence(fullMark),
  });
  const [send] = useSend(SAVE_RESULT_V2_EVALUATION, SAVED);

  async function save() {
    // Ends the save before anything is sent.
    if (!areMarks(register, students)) return;
    // The evaluation's own fields go along with the scores, taken from the loaded evaluation. The
    // date is the exception: it is the time of this save, not the stored one.
    const input = {
      evaluationId: chosen,
      evaluationType: evaluationType ?? '',
      title: title?.trim() ?? '',
      evaluationDate: schoolNow().toISOString(),
      classId: classId ?? '',
      sectionId: sectionId ?? '',
      subjectId: subjectId ?? '',
      fullMark,
      academicYearId,
    };
    // The scores are built from the marks that `saveRegister` hands over and not from `register`,
    // whose texts can change while the save is running.
    await evaluations.saveRegister([register], (_, arrived, [marks]) => {
      // Students with nothing entered are sent too, with a null mark and `absent` false, so the
      // list of scores is as long as the roster.
      const scores = students.map((student) => {
        const mark = marks.get(idOf('mark', student));
        const absent = marks.get(idOf('absent', student)) === SWITCHED_ON;
        // `mark` is a text here, so '0' is truthy and is sent as 0, '7.5' is sent as 7.5, and an
        // empty text is sent as null.
        return { studentId: student.studentId, obtainedMark: mark ? Number(mark) : null, absent };
      });
      return send({ input: { ...input, scores } }, { arrived });
    });
  }

  // Both columns get the same register, so the mark and the absence of a student are kept side by
  // side.
  const cell = { register, editable: true };
  return (
    <>
      <MarksGrid
        students={students}
        columns={[
          {
            id: 'mark',
            title: 'Mark',
            text: `/ ${fullMark}`,
            width: 92,
            cell: (student) => (
              <MarkCell
                {...cell}
                student={student}
                column="mark"
                label="Mark"
                fullMark={fullMark}
                tooHigh={`Marks cannot exceed ${fullMark}`}
                placeholder=""
              />
            ),
          },
          { id: 'absent', title: 'Absent', width: 72, cell: (student) => <AbsentCell {...cell} student={student} /> },
        ]}
        begin={chosen}
        register={register}
        taken={Boolean(evaluation?.scores?.some((one) => one.absent || one.obtainedMark !== null))}
        head={
          <View style={{ gap: Spacing.base, padding: Spacing.base, paddingBottom: 0 }}>
            <EvaluationChoice {...choice} chosen={chosen} evaluations={evaluations} />
            {evaluation ? (
              <Card>
                <Answered asked={roster} card waiting={<Waiting />}>
                  {() => <Evaluated title={title ?? ''} students={students} register={register} />}
                </Answered>
              </Card>
            ) : null}
          </View>
        }
      />
      {evaluation && students.length ? (
        <SaveFooter
          label="Save marks"
          onSave={save}
          saving={evaluations.saving}
          disabled={!academicYearId || !title?.trim() || fullMark <= 0}
        />
      ) : null}
    </>
  );
}

type EvaluatedProps = { title: string; students: readonly Student[]; register: Register<string> };

/** How many students have a mark or were absent, including what is typed but not saved yet. */
function Evaluated({ title, students, register }: EvaluatedProps) {
  // The marks are texts, so '0' counts as evaluated and only an empty one does not. Comparing
  // numbers here would leave out students with a zero.
  const isEvaluated = (student: Student) =>
    register.markOf(idOf('absent', student)) === SWITCHED_ON || Boolean(register.markOf(idOf('mark', student)));
  // The selector ignores the store's state and reads through `register.markOf`; the store is there
  // to run the count again after a change. As the result is a plain number, typing a second digit
  // into a filled cell leaves it equal and causes no new render from here.
  const count = useStore(register.own, () => students.filter(isEvaluated).length);
  // With 2 of 3 students this gives 67. An empty roster gives 0 instead of a division by zero.
  const percent = percentOf(count, students.length);
  return (
    <>
      <Line apart>
        <Words heading size="md" bold style={{ textTransform: 'capitalize' }}>
          {title}
        </Words>
        <Pill text={`${percent}%`} tone="emerald" />
      </Line>
      <ProgressBar percent={percent} />
      <Words size="sm" quiet>{`${count} of ${students.length} students evaluated`}</Words>
    </>
  );
}

function EvaluationChoice({
  head,
  evaluations,
  choices,
  filters,
  openClass,
  onOpenClass,
  chosen,
  onChoose,
}: EvaluateMarksProps) {
  const { class: classId, subject: subjectId } = filters.values;
  // The empty value stands for no restriction; the filter below relies on it being falsy.
  const every = (label: string) => ({ label, value: '' });
  return (
    <>
      {head}
      <Card>
        <Words heading size="lg" bold style={{ textTransform: 'capitalize' }}>
          Choose an evaluation
        </Words>
        <FilterAccordion
          bare
          title="Filter evaluations"
          fields={[
            filters.field('class', { ...choices.class, items: [every('All classes'), ...choices.class.items] }),
            filters.field('subject', {
              items: [every('All subjects'), ...subjectsTaught(choices.classes, classId)],
              isLoading: choices.class.isLoading,
            }),
          ]}
        />
        {/* Without an academic year the evaluations are never loaded, so a spinner would never end. The field for the class says why. */}
        <Answered asked={evaluations} card waiting={choices.class.error ? null : <Waiting />}>
          {({ resultV2Evaluations }) => {
            // An empty filter lets everything through, and two filled ones must both match. With
            // class 'c8' and no subject, all evaluations of 'c8' stay, whatever their subject. The
            // filters narrow the list alone: a chosen evaluation that drops out of it keeps its
            // marks on the screen.
            const shown = (resultV2Evaluations.evaluations ?? []).filter(
              (one) => (!classId || one.classId === classId) && (!subjectId || one.subjectId === subjectId),
            );
            return shown.length ? (
              <EvaluationGroups
                evaluations={shown}
                openClass={openClass}
                onOpenClass={onOpenClass}
                chosen={chosen}
                onChoose={onChoose}
              />
            ) : (
              <Words quiet>No matching evaluations.</Words>
            );
          }}
        </Answered>
      </Card>
    </>
  );
}
