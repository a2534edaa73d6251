/*
 * Collects a home visit and sends it. `useRecordForm` holds the fields and photos, `PeoplePicker`
 * changes the two lists of people, and `submit` checks everything before it hands a trimmed record
 * to `useRecording`. That hook uploads the photos, sends the visit and can compare it with the
 * latest visits, for which the small functions above the component bring both sides into the same
 * shape. The location of a student's home is set in a separate editor and is no part of the visit.
 */
import Calendar from 'lucide-react-native/icons/calendar';
import MapPin from 'lucide-react-native/icons/map-pin';
import Send from 'lucide-react-native/icons/send';
import { useState } from 'react';
import { View } from 'react-native';
import { StudentLocationEditor } from '@/common/location/StudentLocationEditor';
import { useNow } from '@/core/clock';
import { Uploads, useUploadLabel } from '@/core/files';
import { type Moment, readInstant } from '@/core/schoolTime';
import { firstPage } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { firstText, joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CREATE_HOME_VISIT, GET_MY_HOME_VISITS } from '../documents';
import { PhotoField } from '../photos';
import { MOST_PHOTOS, useRecordForm } from '../useRecordForm';
import { useRecording } from '../useRecording';
import { PeoplePicker } from './PeoplePicker';
import type { Person, usePeople } from './people';
import { readVisitTime, writeVisitTime } from './visitTime';

const EMPTY = {
  students: [] as readonly Person[],
  parents: [] as readonly Person[],
  /** The time of the visit. When the person begins to type, it is set to the present minute. It can be changed. */
  visitedAt: undefined as string | undefined,
  address: '',
  suggestion: '',
  feedback: '',
  issue: '',
};

/** A visit more than a year ahead is refused. It was probably typed by the Nepali calendar, whose year is 56 or 57 higher. */
const YEAR = 365 * 86_400_000;

/**
 * Leaves out people without an ID: the IDs 'a', null and 'b' give ['a', 'b'].
 */
const idsOf = (people: readonly Person[]) => people.flatMap(({ id }) => id ?? []);
/**
 * Asks whether all the IDs are among the people; further people don't matter. With no IDs it is
 * true even if `people` is null, so a visit without parents can still match.
 */
const holdsAll = (people: readonly { id: string | null }[] | null, ids: readonly string[]) =>
  ids.every((id) => people?.some((one) => one.id === id));

/**
 * Cuts the time after its minutes, so 10:15:30.000Z becomes 10:15. Two times that differ just in
 * seconds or in notation then compare as equal.
 */
const minuteOf = (value: Moment) => readInstant(value)?.toISOString().slice(0, 'YYYY-MM-DDTHH:mm'.length);

type Said = Partial<Record<'address' | 'suggestion' | 'feedback' | 'issue', string | null>>;
/**
 * Puts the texts into a fixed order, so that a sent record and a stored visit can be compared item
 * by item.
 */
const whatWasSaid = ({ address, suggestion, feedback, issue }: Said) => [address, suggestion, feedback, issue];

/** The form for a home visit: the people, the time, the place and the notes. */
export function VisitForm({ people }: { people: ReturnType<typeof usePeople> }) {
  const held = useRecordForm('homeVisit', EMPTY);
  const { form, change: write, kept, cancel, sending, deliver, photos, picking, photoField } = held;
  const now = useNow();
  // Follows the clock until the form has a time of its own. A field that was emptied holds '' and
  // not undefined, so it stays empty while a new time is typed.
  const time = form.visitedAt ?? writeVisitTime(now);
  // Any first change also fixes the time then shown. The changes are spread last, so a time typed
  // by the person wins over it.
  const change = (changes: Partial<typeof form>) => write({ visitedAt: time, ...changes });
  // The student whose location is being set; undefined keeps the editor closed.
  const [home, setHome] = useState<Person>();

  const record = useRecording({
    mutation: CREATE_HOME_VISIT,
    words: {
      done: ['Home visit saved', 'The visit is available for admin follow-up.', 'always'],
      refused: ['Could not save', 'Visit was not saved'],
      failed: ['Could not save', 'Please try again.'],
    },
    photos: Uploads.homeVisit,
    latest: { query: GET_MY_HOME_VISITS, variables: { filters: {}, pagination: { page: 1, limit: 30 } } },
    // The names come from the form, since the record to be sent holds just the IDs of the people.
    says: (visit) =>
      joinParts(
        [
          joinParts(
            [...form.students, ...form.parents].map(({ name, generatedId }) => joinParts([name, generatedId], ' ')),
            ', ',
          ),
          form.visitedAt,
          ...whatWasSaid(visit),
        ],
        '\n',
      ),
    // A visit counts as the sent one if the minute, the four texts and all the sent people agree.
    // Photos are not compared.
    compareWithSent: ({ getMyHomeVisits: page }, sent) =>
      firstPage(page?.visits, { limit: 30, total: page?.total }, (one) => [
        one.homeVisitId,
        minuteOf(one.visitedAt) === minuteOf(sent.visitedAt) &&
          isAlike(whatWasSaid(one), whatWasSaid(sent)) &&
          holdsAll(one.students, sent.studentIds) &&
          holdsAll(one.parents, sent.parentIds),
      ]),
  });
  // The checks run from top to bottom and the first that fails ends the attempt with its message,
  // before any photo is uploaded.
  async function submit() {
    const { students, parents } = form;
    const address = form.address.trim();
    // A note of nothing but spaces becomes null and so doesn't count as a note in the check below.
    const suggestion = form.suggestion.trim() || null;
    const feedback = form.feedback.trim() || null;
    const issue = form.issue.trim() || null;
    if (!students.length && !parents.length)
      return void tell('Select people', 'Select at least one student or parent.');
    if (!address) return void tell('Address required', 'Enter the home visit address.');
    if (!suggestion && !feedback && !issue)
      return void tell('Add visit notes', 'Enter a suggestion, feedback, or issue.');
    const moment = readVisitTime(time);
    if (!moment) return void tell('Invalid date', 'Use a valid date and time.');
    // With a limit of 365 days, a visit planned for next month passes, while a year typed 57 too
    // high is stopped. The message shows the present time as a pattern to follow.
    if (moment.getTime() > now.getTime() + YEAR)
      return void tell('Invalid date', `Write the day by the English calendar, such as ${writeVisitTime(now)}.`);
    const visit = {
      studentIds: idsOf(students),
      parentIds: idsOf(parents),
      visitedAt: moment.toISOString(),
      address,
      suggestion,
      feedback,
      issue,
    };
    // `held` also carries `begin` and `files`, which the recording needs for the upload and the
    // sending.
    await deliver(record(visit, photos, held));
  }

  // The location button is for the student chosen first. To reach another one, those before must
  // be removed from the choice.
  const [first] = form.students;
  // `name` is both the key in the form and the word in the placeholder, so the three notes share
  // one definition.
  const noteField = (name: 'suggestion' | 'feedback' | 'issue', label: string) => (
    <Field
      label={label}
      placeholder={`Enter ${name}`}
      multiline
      editable={!sending}
      value={form[name]}
      onChangeText={(text) => change({ [name]: text })}
    />
  );
  return (
    // The form can't be changed while it is sent.
    <Card style={{ gap: Spacing.base, pointerEvents: sending ? 'none' : 'auto' }}>
      <View>
        <Words heading size="lg" bold>
          Record Home Visit
        </Words>
        <Words quiet>Select any students and parents from your school.</Words>
      </View>
      {kept}
      <PeoplePicker people={people} chosen={form} onChange={change} />
      {first ? (
        <Button
          look="outlined"
          icon={MapPin}
          label={`Set location for ${firstText(first.name, 'Student')}`}
          onPress={() => setHome(first)}
        />
      ) : null}
      <Field
        label="Visit date and time"
        icon={Calendar}
        placeholder="YYYY-MM-DDTHH:mm"
        autoCapitalize="none"
        autoCorrect={false}
        editable={!sending}
        value={time}
        onChangeText={(visitedAt) => change({ visitedAt })}
      />
      <Field
        label="Address"
        icon={MapPin}
        placeholder="Home address or visit location"
        editable={!sending}
        value={form.address}
        onChangeText={(address) => change({ address })}
      />
      {noteField('suggestion', 'Suggestion')}
      {noteField('feedback', 'Feedback')}
      {noteField('issue', 'Issue')}
      <PhotoField label={`Add photos (${photos.length}/${MOST_PHOTOS})`} {...photoField} />
      <Line>
        <Button
          label="Clear"
          look="outlined"
          disabled={sending || picking}
          onPress={() => cancel()}
          style={{ flex: 1 }}
        />
        <Button
          label="Save Home Visit"
          spoken="Save home visit"
          busyLabel={useUploadLabel('Saving...')}
          icon={Send}
          disabled={picking}
          busy={sending}
          onPress={submit}
          style={{ flex: 2 }}
        />
      </Line>
      <StudentLocationEditor
        open={home !== undefined}
        studentId={home?.id ?? ''}
        name={firstText(home?.name, 'Student')}
        onClose={() => setHome(undefined)}
      />
    </Card>
  );
}
