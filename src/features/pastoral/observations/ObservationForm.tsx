/*
 * Collects a student, a category, a note and photos for one observation and sends them with a
 * mutation. useRecordForm holds the field values, the photos and the sending state, useRecording
 * gives the function that makes a sendable record, and submit joins them by handing that record to
 * deliver. The categories come from a query of their own. The chosen id is looked up in its answer
 * at each render, and the placeholder, the summary and the check in submit go by the category
 * found there, not by the id alone.
 */
import Send from 'lucide-react-native/icons/send';
import { fullName } from '@/common/words';
import { Uploads, useUploadLabel } from '@/core/files';
import { explain, useAsk } from '@/data/ask';
import { firstPage } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { capitalised, joinParts } from '@/ui/text';
import { RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CREATE_STUDENT_OBSERVATION, GET_MY_RECORDED_OBSERVATIONS, GET_OBSERVATION_CATEGORIES } from '../documents';
import { PhotoField } from '../photos';
import { useRecordForm } from '../useRecordForm';
import { useRecording } from '../useRecording';
import { observationColors } from './kinds';
import { roomOf, type Student, StudentStrip } from './StudentStrip';

/**
 * The cast leaves room for a later choice: a bare undefined would give the field a type that takes
 * no student.
 */
const EMPTY = { student: undefined as Student | undefined, categoryId: '', note: '' };

/** The form for an observation about a student, with photos. Parents can read it once the principal has released it. */
export function ObservationForm() {
  const held = useRecordForm('observation', EMPTY);
  const { form, change, kept, cancel, sending, deliver, photos, picking, photoField } = held;
  // One page of at most 100 active categories, which is what the chips below are made from.
  const asked = useAsk({
    query: GET_OBSERVATION_CATEGORIES,
    variables: { page: 1, limit: 100, search: '', activeOnly: true },
  });
  // Without an answer the list is empty, so the lookup below finds no category and submit stops,
  // even if the form still holds an id.
  const categories = asked.data?.getObservationCategories.categories ?? [];
  // A chosen category that is no longer offered doesn't count, since the person can't see it.
  const category = categories.find((one) => one.observationCategoryId === form.categoryId);

  // The query and the limit of 20 in `latest` belong together with compareWithSent, which reads
  // that page. Change the limit in both places.
  const record = useRecording({
    mutation: CREATE_STUDENT_OBSERVATION,
    words: {
      done: ['Saved', 'Observation recorded for principal review.', 'always'],
      refused: ['Could not save', 'Observation was not saved.'],
      failed: ['Error', 'Failed to save observation.'],
      errors: 'refused',
    },
    photos: Uploads.observation,
    latest: { query: GET_MY_RECORDED_OBSERVATIONS, variables: { page: 1, limit: 20 } },
    // Sums up the observation in lines, for example "Anu Rai, 5 A", "late comer" and "Came at
    // ten". The note comes from the record being sent, but the student and the category come from
    // the form, as the record holds just their ids.
    says: ({ note }) =>
      joinParts([form.student && `${fullName(form.student)}, ${roomOf(form.student)}`, category?.name, note], '\n'),
    // Pairs the id of a recent observation with whether its student, category and note equal the
    // sent ones, so that a record whose answer got lost can be recognised. The note given here is
    // the trimmed one from submit. Photos aren't compared.
    compareWithSent: ({ getMyRecordedObservations: page }, { studentId, categoryId, note }) =>
      firstPage(page?.observations, { limit: 20, total: page?.total }, (one) => [
        one.observationId,
        isAlike([one.student?.studentId, one.category?.observationCategoryId, one.note], [studentId, categoryId, note]),
      ]),
  });
  // Trims a copy and leaves the form's own text alone: " Came at ten " goes out as "Came at ten",
  // but keeps its spaces in the field if the sending fails. A note of spaces counts as missing.
  async function submit() {
    const studentId = form.student?.studentId;
    const note = form.note.trim();
    if (!studentId || !category?.observationCategoryId || !note)
      return void tell('Missing details', 'Select a student, category, and write a note.');
    await deliver(record({ studentId, categoryId: category.observationCategoryId, note }, photos, held));
  }

  return (
    // The form can't be changed while it is sent, or it could show another student than the one who gets the observation.
    <Card style={{ gap: Spacing.base, pointerEvents: sending ? 'none' : 'auto' }}>
      <Words heading size="lg" bold>
        Record Observation
      </Words>
      {kept}
      <StudentStrip chosen={form.student} onChoose={(student) => change({ student })} />
      <ChipRow
        labelled
        scrolls
        label="Category"
        items={categories.map(({ observationCategoryId, name, type }) => ({
          value: observationCategoryId ?? '',
          label: name?.split(' ').map(capitalised).join(' '),
          color: observationColors(type)[1],
        }))}
        value={form.categoryId}
        onSelect={(categoryId) => change({ categoryId })}
        isLoading={asked.loading}
        empty="No categories found"
        error={asked.failed ? explain(asked.error) : undefined}
        onRetry={asked.refetch}
      />
      <Field
        label="Note"
        placeholder={`Write a ${category?.type ?? 'student'} observation`}
        multiline
        editable={!sending}
        value={form.note}
        onChangeText={(note) => change({ note })}
      />
      <PhotoField label="Add Images" counted {...photoField} />
      <Line>
        <Button
          label="Clear"
          look="outlined"
          color={RoleColors.Teacher.primary}
          disabled={sending || picking}
          onPress={() => cancel()}
          style={{ flex: 1 }}
        />
        <Button
          label="Submit"
          busyLabel={useUploadLabel('Uploading...')}
          icon={Send}
          color={RoleColors.Teacher.primary}
          disabled={picking}
          busy={sending}
          onPress={submit}
          style={{ flex: 2 }}
        />
      </Line>
    </Card>
  );
}
