/*
 * Collects the details of a new student, checks that the required ones are there and sends them
 * once. The entries live in `useForm`, and the fields write to it through `change` or `typed`.
 * `save` builds the input from them and sends it through `useSendOnce`, which gets from `once` a
 * summary of the student and a way to look for the child on the server. After a success the person
 * is told and the page goes back.
 */
import Save from 'lucide-react-native/icons/save';
import { type KeyboardTypeOptions, View } from 'react-native';
import type { VariablesOf } from '@/api/graphql';
import { GET_STUDENTS } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { localNoon } from '@/calendar/months';
import { NepaliDate } from '@/calendar/NepaliDate';
import { useClasses, useGroups, useSections } from '@/common/classes/rooms';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { useGoBack } from '@/common/headers/useGoBack';
import { useForm } from '@/core/form';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { firstPage, type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button, CancelButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Page } from '@/ui/Page';
import { Select } from '@/ui/Select';
import { joinParts, latinDigits } from '@/ui/text';
import { RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { QUICK_ADD_STUDENT } from '../documents';
import { RoomFields } from './RoomFields';

const { primary } = RoleColors.Admin;

/**
 * The starting values also define the type `Form`. Each is a string, so `save` can trim a field by
 * its name alone. Gender starts as 'male', so it counts as filled in even if nobody touches it.
 */
const EMPTY = {
  firstName: '',
  lastName: '',
  /** The day of birth by the English calendar. The Nepali date is computed from it. */
  born: '',
  gender: 'male',
  email: '',
  phone: '',
  street: '',
  city: '',
  state: '',
  postalCode: '',
  class: '',
  section: '',
  group: '',
  rollNumber: '',
};
type Form = typeof EMPTY;
const GENDERS = [
  { label: 'Male', value: 'male' },
  { label: 'Female', value: 'female' },
  { label: 'Other', value: 'other' },
];
/** The required fields with their names, for the message about a missing one. */
const REQUIRED: Partial<Form> = {
  firstName: 'First name',
  lastName: 'Last name',
  born: 'Date of birth',
  gender: 'Gender',
  phone: 'Phone',
  street: 'Street',
  city: 'City',
  state: 'State',
  postalCode: 'Postal code',
  class: 'Class',
  section: 'Section',
  rollNumber: 'Roll number',
};

/**
 * Noon is the middle of the day, so a small shift in time can't move the birthday to a
 * neighbouring date. It needs a real day, and `save` calls it only after the check for missing
 * fields.
 */
const inBs = (day: string) => new NepaliDate(localNoon(day)).format('YYYY-MM-DD');

/** What identifies a child: name and birthday. The class may differ. */
const identityOf = (one: Record<'firstName' | 'lastName', string | null> & { dateOfBirthAD: Moment }) => [
  one.firstName,
  one.lastName,
  formatKathmanduDateKey(one.dateOfBirthAD),
];

/** Keeps a new student from being added twice. `room` is the name of the class. */
const once = (room: string): Once<VariablesOf<typeof QUICK_ADD_STUDENT>> => ({
  // Sums the student up in lines for name and birthday, room and roll number, contact, and
  // address. The first may read 'Sita Rai, 2070-01-15 BS'. The room comes in by name, since the
  // input holds only ids.
  says: ({ input }) =>
    joinParts(
      [
        `${input.firstName} ${input.lastName}, ${input.dateOfBirthBS} BS`,
        joinParts([room, `Roll number ${input.rollNumber}`], ', '),
        joinParts([input.gender, input.phone, input.email], ', '),
        joinParts(Object.values(input.temporaryAddress), ', '),
      ],
      '\n',
    ),
  // Looks in the list of the class, since a search by name may miss a child who is there.
  async find({ input }, server) {
    // Group and roll number are left out, so a child already in this section is found even if
    // those were entered differently.
    const filters = { class: input.class, section: input.section };
    // The search text stays empty to get the whole section. The limit of 500 is written here and
    // again for `firstPage`, so change both together.
    const { GetStudents: found } = await server(GET_STUDENTS, { page: 1, limit: 500, searchQuery: '', filters });
    return firstPage(found.students, { limit: 500, total: found.total }, (one) => [
      one.studentId,
      isAlike(identityOf(one), identityOf(input)),
    ]);
  },
});

export function AddStudentScreen() {
  const { form, change, typed, kept, cancel, sending, begin, isOut, deliver } = useForm('new student', EMPTY);
  const goBack = useGoBack();
  const classes = useClasses();
  const sections = useSections(form.class);
  const groups = useGroups(form.class);
  // Turns the chosen ids into names for the summary, such as 'Five A'. A part without a match is
  // undefined, and without a group no name is looked up.
  const room = joinParts(
    [
      classes.items.find(({ value }) => value === form.class)?.label,
      sections.items.find(({ value }) => value === form.section)?.label,
      form.group && groups.items.find(({ value }) => value === form.group)?.label,
    ],
    ' ',
  );
  // `once(room)` is built anew on each render, so the summary names the room that is chosen now.
  const [send] = useSendOnce(
    QUICK_ADD_STUDENT,
    { refused: ['Unable to add student', 'Please try again.'] },
    once(room),
  );

  // The order matters: the check comes first because the conversion of the birthday needs a day,
  // and `goBack` comes last so that the form stays open until the student is stored.
  async function save() {
    const trimmed = (name: keyof Form) => form[name].trim();
    // Used where digits are expected, and for the email, so that numbers typed in another script
    // are sent as Latin ones. Names, street, city and state are only trimmed.
    const digits = (name: keyof Form) => latinDigits(trimmed(name));
    // Finds the first gap in the order of `REQUIRED`, and a field with only spaces counts as
    // empty. If last name and phone are both missing, the message is 'Last name is required.'
    // Email and group may stay empty.
    const missing = Object.entries(REQUIRED).find(([name]) => !trimmed(name as keyof Form));
    if (missing) return tell('Missing details', `${missing[1]} is required.`);
    // Both birthdays come from `form.born`, so the two calendars can't disagree. The group is sent
    // as a list: 'g1' becomes ['g1'], and no group becomes an empty list.
    const input = {
      firstName: trimmed('firstName'),
      lastName: trimmed('lastName'),
      dateOfBirthAD: form.born,
      dateOfBirthBS: inBs(form.born),
      gender: form.gender,
      email: digits('email'),
      phone: digits('phone'),
      temporaryAddress: {
        street: trimmed('street'),
        city: trimmed('city'),
        state: trimmed('state'),
        postalCode: digits('postalCode'),
      },
      class: form.class,
      section: form.section,
      group: form.group ? [form.group] : [],
      rollNumber: digits('rollNumber'),
    };
    const answer = await deliver(send({ input }, { begin }));
    // Without an answer the page stays as it is, and no success is announced.
    if (!answer) return;
    await tell('Student added', answer.message || 'Student added successfully.');
    goBack();
  }

  // Makes the handler for one field. The computed key changes that field alone, so one helper
  // serves both the birthday and the gender.
  const set = (name: keyof Form) => (value: string) => change({ [name]: value });
  // Builds a text field whose label doubles as its placeholder. Automatic capitals are turned off
  // for the email keyboard, and the other fields keep the default.
  const text = (name: keyof Form, label: string, keyboardType?: KeyboardTypeOptions) => (
    <Field
      label={label}
      placeholder={label}
      {...typed(name)}
      keyboardType={keyboardType}
      autoCapitalize={keyboardType === 'email-address' ? 'none' : undefined}
    />
  );
  return (
    <Page header={<ModuleHeader kicker="Student Module" title="Add Student" />}>
      <Card style={{ gap: Spacing.md }}>
        {kept}
        {text('firstName', 'First Name')}
        {text('lastName', 'Last Name')}
        <View style={{ gap: Spacing.xs }}>
          <Words size="sm" strong quiet>
            Date of Birth (BS)
          </Words>
          <DayButton
            title="Select Date of Birth"
            unset="Select date of birth"
            day={form.born}
            write={(day) => `${inBs(day)} BS`}
            onDay={set('born')}
            framed
          />
        </View>
        <Select
          look="filter"
          label="Gender"
          color={primary}
          items={GENDERS}
          value={form.gender}
          onSelect={set('gender')}
        />
        {text('email', 'Email', 'email-address')}
        {text('phone', 'Phone', 'phone-pad')}
        {text('street', 'Street')}
        {text('city', 'City')}
        {text('state', 'State')}
        {text('postalCode', 'Postal Code')}
        <RoomFields
          room={form}
          // Choosing a class clears section and group, even when it is the same class again.
          onSelect={(level, value) => change({ ...(level === 'class' && { section: '', group: '' }), [level]: value })}
        />
        {text('rollNumber', 'Roll Number', 'number-pad')}
      </Card>
      <Line>
        <CancelButton disabled={isOut} onPress={() => cancel(goBack)} />
        <Button
          label="Save Student"
          busyLabel="Saving..."
          busy={sending}
          icon={Save}
          onPress={save}
          style={{ flex: 2 }}
        />
      </Line>
    </Page>
  );
}
