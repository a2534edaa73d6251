/*
 * Shows the form that creates an evaluation for a class section and subject, with an empty score
 * for each student of the section. The typed text and the chosen filters are checked on every
 * drawing, and the first thing that is lacking appears above the button. Pressing the button
 * builds the input and hands it to useSendOnce, which gets a way to describe the evaluation and a
 * way to look for it on the server.
 */
import type { ReactNode } from 'react';
import { labelOf, type useTeachingChoices } from '@/common/exams/teachingChoices';
import { useForm } from '@/core/form';
import { amount, typedMark } from '@/core/money';
import { schoolNow } from '@/core/schoolTime';
import { useCurrentAcademicYear } from '@/core/years';
import { explain } from '@/data/ask';
import { useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Card } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { Field } from '@/ui/Field';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { Page } from '@/ui/Page';
import { joinParts } from '@/ui/text';
import type { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { RESULT_V2_EVALUATIONS, SAVE_RESULT_V2_EVALUATION } from '../documents';
import { SaveButton } from '../SaveButton';
import type { ResultV2ComponentKind } from '../written/components';
import { SAVED, useClassRoster } from './evaluations';

type CreateEvaluationProps = {
  /**
   * Used in the heading, in the input that is sent and, through that input, in the search for an
   * evaluation already stored.
   */
  type: ResultV2ComponentKind;
  head: ReactNode;
  room: ReturnType<typeof useCascade<'class' | 'section' | 'subject'>>;
  choices: ReturnType<typeof useTeachingChoices>;
  onCreated: () => void;
};

/**
 * The full mark may be a text or a number, so identityOf passes it through `amount` on both sides
 * before comparing.
 */
type Identity = Record<'title' | 'sectionId' | 'subjectId', string | null> & { fullMark: string | number | null };
/** Two evaluations count as the same one if these values are equal. */
const identityOf = ({ title, sectionId, subjectId, fullMark }: Identity) => [
  title,
  sectionId,
  subjectId,
  amount(fullMark),
];

/** The form for a new evaluation of a class section in a subject. Its marks are entered later, on the other tab. */
export function CreateEvaluation({ type, head, room, choices, onCreated }: CreateEvaluationProps) {
  const { academicYearId } = useCurrentAcademicYear();
  const { class: classId, section: sectionId, subject: subjectId } = room.values;
  const { form, typed, begin, deliver } = useForm(undefined, { title: '', fullMark: '' });
  // The trimmed title is the one that is checked, sent and compared, so a title of spaces counts
  // as empty.
  const title = form.title.trim();
  // An empty field becomes 0 here, which findObstacle then refuses.
  const fullMark = typedMark(form.fullMark) ?? 0;
  const roster = useClassRoster(classId, sectionId);
  // An evaluation must not be created twice: nobody could delete the second one.
  const [send, sending] = useSendOnce(SAVE_RESULT_V2_EVALUATION, SAVED, {
    // Gives two lines, such as "Quiz 1, 20" and below it the type with the names of class, section
    // and subject.
    says({ input }) {
      const places = (['class', 'section', 'subject'] as const).map((level) =>
        labelOf(choices[level], room.values[level]),
      );
      return joinParts([`${input.title}, ${input.fullMark}`, joinParts([input.evaluationType, ...places], ', ')], '\n');
    },
    // The server is asked for all evaluations of this type and year. Section, subject, title and
    // full mark are compared here instead.
    async find({ input }, server) {
      const { resultV2Evaluations: found } = await server(RESULT_V2_EVALUATIONS, {
        input: { academicYearId: input.academicYearId, evaluationType: input.evaluationType },
      });
      // Each pair holds an id and whether that evaluation equals the sent one. Without a list from
      // the server the result is undefined, which differs from an empty list.
      return found.evaluations?.map((one) => [one.evaluationId, isAlike(identityOf(one), identityOf(input))]);
    },
  });
  /** Why the evaluation can't be created yet; undefined if it can. */
  function findObstacle() {
    // The order matters, as only the first obstacle is shown: the fields from top to bottom, then
    // the students.
    if (!title) return 'Enter a title.';
    if (fullMark <= 0) return 'Enter the full mark, a number above 0.';
    if (!classId || !sectionId || !subjectId) return 'Choose class, section and subject.';
    // Students that are already there don't block the form while they are being fetched again.
    if (roster.loading && !roster.data) return 'Loading students...';
    if (roster.data && !roster.students.length) return 'This section has no students.';
    // The button can still be disabled now. If the students failed to load, the failure line
    // explains it and the check for an empty roster keeps the button shut.
    return undefined;
  }
  const obstacle = findObstacle();

  async function create() {
    // Every student gets a row with a null mark and isn't absent, so 25 students give 25 rows. The
    // date is the moment of the press, not of opening the form.
    const input = {
      evaluationId: null,
      evaluationType: type,
      title,
      evaluationDate: schoolNow().toISOString(),
      classId,
      sectionId,
      subjectId,
      fullMark,
      academicYearId,
      scores: roster.students.map(({ studentId }) => ({ studentId, obtainedMark: null, absent: false })),
    };
    // The callback is handed to `deliver` and not called here, so creating doesn't by itself mean
    // leaving the form.
    await deliver(send({ input }, { begin }), onCreated);
  }

  return (
    <Page>
      {head}
      <Card>
        <Words heading size="lg" bold style={{ textTransform: 'capitalize' }}>
          {`Create ${type} evaluation`}
        </Words>
        <Words quiet>Create the evaluation now and enter marks later from the Evaluate tab.</Words>
        <Field label="Evaluation title" placeholder="Evaluation title" {...typed('title')} />
        <Field label="Allocated full mark" placeholder="Full mark" keyboardType="decimal-pad" {...typed('fullMark')} />
        <FilterAccordion
          bare
          title="Class and subject filters"
          fields={(['class', 'section', 'subject'] as const).map((level) => room.field(level, choices[level]))}
        />
        {roster.failed ? <FailureLine text={explain(roster.error)} onRetry={roster.refetch} of="Students" /> : null}
        {/* This line has the same height without a text, so that the button below doesn't move. */}
        <Words size="sm" quiet centred aria-live="polite" style={{ minHeight: 18 }}>
          {obstacle}
        </Words>
        <SaveButton
          label="Create Evaluation"
          onSave={create}
          saving={sending}
          disabled={Boolean(obstacle) || !academicYearId || !roster.students.length}
        />
      </Card>
    </Page>
  );
}
