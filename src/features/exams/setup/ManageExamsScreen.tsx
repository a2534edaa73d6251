/*
 * Creates an examination from three typed fields and the active year, and shows existing ones
 * below the form. `handleCreate` cleans and checks the fields, then hands them to `send`. The
 * sending hook also gets `find`, which searches the server for an examination that matches a given
 * input, and `says`, which puts that input into words. The list below has its own query and its
 * own loading state.
 */
import { View } from 'react-native';
import { useForm } from '@/core/form';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered } from '@/data/ask';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { joinParts, latinDigits } from '@/ui/text';
import { Words } from '@/ui/Words';
import { CREATE_EXAM, FIND_ALL_EXAMS } from '../documents';
import { outcome, SetupPage, useExams } from './parts';

/**
 * The type has a starting value, while name and deadline are empty, so an untouched form doesn't
 * pass the check in `handleCreate`.
 */
const EMPTY = { name: '', type: 'Terminal', submissionDeadline: '' };

/** Creates an examination in the active year, and lists the existing ones. */
export function ManageExamsScreen() {
  const { academicYear, academicYearId } = useCurrentAcademicYear();
  const existing = useExams(20);
  const { form, change, typed, begin, deliver } = useForm(undefined, EMPTY);
  const [send, sending] = useSendOnce(CREATE_EXAM, outcome('Exam created', 'Create failed'), {
    says: ({ input: { name, type, submissionDeadline } }) =>
      joinParts([name, type, submissionDeadline, academicYear?.academicYear], ', '),
    // Searches the year that was sent, not the one that is active now, so the result still fits if
    // the active year has changed in the meantime.
    async find({ input }, server) {
      const { findAllExams: found } = await server(FIND_ALL_EXAMS, {
        input: { academicYearId: input.year, page: 1, limit: 100 },
      });
      // Both deadlines go through the same formatter, so the comparison is between days and
      // doesn't depend on how the server writes a date. The order of the three values must match
      // the list built for each stored examination below.
      const wanted = [input.name, input.type, formatKathmanduDateKey(input.submissionDeadline)];
      return firstPage(found.exams, { limit: 100, total: found.total }, (one) => [
        one.examId,
        isAlike([one.examName, one.examType, formatKathmanduDateKey(one.submissionDeadline)], wanted),
      ]);
    },
  });

  async function handleCreate() {
    // Inside this function the name hides the `typed` of the form, which builds the props of a
    // field. The form itself keeps the text as it was entered, and just this trimmed copy is
    // checked and sent.
    const typed = {
      name: form.name.trim(),
      type: form.type.trim(),
      submissionDeadline: latinDigits(form.submissionDeadline).trim(),
    };
    // The values are already trimmed, so a field with nothing but spaces counts as empty. The year
    // comes from its own hook and may still be missing while it loads.
    if (!academicYearId || Object.values(typed).includes(''))
      return tell('Missing fields', 'Fill exam name, type, academic year, and deadline.');
    // Just the type is written back after a success, so it is at hand for the next examination.
    // After a failure this step is skipped.
    if (await deliver(send({ input: { ...typed, year: academicYearId } }, { begin }))) change({ type: form.type });
  }

  return (
    <SetupPage title="Create Exam">
      <Section title="New Examination">
        <Card>
          <Words size="sm" strong quiet>
            Academic Year
          </Words>
          <Pill tone="amber" text={academicYear?.academicYear || '—'} style={{ alignSelf: 'flex-start' }} />
          <Field label="Exam Name" placeholder="First Terminal" {...typed('name')} />
          <Field label="Type" placeholder="Terminal" {...typed('type')} />
          <Field label="Submission Deadline" placeholder="YYYY-MM-DD" {...typed('submissionDeadline')} />
          <Button label="Create Exam" busyLabel="Creating..." busy={sending} onPress={handleCreate} />
        </Card>
      </Section>
      <Section title="Existing Exams" busy={existing.loading}>
        <Answered asked={existing} card waiting={null}>
          {({ findAllExams: answer }) => (
            <Card>
              {answer.exams?.map((exam) => (
                <View key={exam.examId}>
                  <Words strong>{exam.examName}</Words>
                  <Words size="sm" quiet>
                    {exam.examType || 'Exam'} · {exam.submissionDeadline || 'No deadline'}
                  </Words>
                </View>
              ))}
              {answer.exams?.length ? null : <Words quiet>No exams found.</Words>}
            </Card>
          )}
        </Answered>
      </Section>
    </SetupPage>
  );
}
