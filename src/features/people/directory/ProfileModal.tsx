/*
 * Draws one person's profile in a sheet that is open exactly while a person is given. The head and
 * the details are drawn for every variant, teaching assignments for teachers who have some, and
 * the home and guardians for students. The person is not copied into state here. A saved home goes
 * up through `onMoved`, and shows in the card once the caller passes the person down with the new
 * position.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import User from 'lucide-react-native/icons/user';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { View } from 'react-native';
import { deviceDate } from '@/calendar/written';
import { FactCard, Facts } from '@/common/Facts';
import { StudentLocationEditor } from '@/common/location/StudentLocationEditor';
import { Button } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { Photo } from '@/ui/Photo';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { initials, joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { HomePlace } from '../HomePlace';
import { CallButton, call } from './CallButton';
import { codeOf, type Person, photoOf, type Variant } from './kinds';

type ProfileModalProps = {
  /**
   * Undefined closes the sheet.
   */
  person: Person | undefined;
  variant: Variant;
  onClose: () => void;
  /** Called when a new position of the student's home was saved. */
  onMoved: (latitude: number, longitude: number) => void;
};

/**
 * Clearing `person` also unmounts the contents, so the location editor of `HomeCard` starts closed
 * for the next person.
 */
export const ProfileModal = ({ person, variant, onClose, onMoved }: ProfileModalProps) => (
  <Sheet open={!!person} onClose={onClose} title="Profile" closeLabel="Close profile" height={0.94}>
    {person ? (
      <SheetPage>
        <Head person={person} />
        <Facts missing={null} sections={[['Details', User, details(person)]]} />
        {variant === 'teachers' && person.assignments?.length ? <Lessons person={person} /> : null}
        {variant === 'students' ? <AtHome person={person} onMoved={onMoved} /> : null}
      </SheetPage>
    ) : null}
  </Sheet>
);

/**
 * The button goes through `call`, so a number with too few digits brings a message and not the
 * dialer. Without a phone there is no button.
 */
const Head = ({ person }: { person: Person }) => {
  const { fullName, phone } = person;
  // Staff records carry `customId` and the other two kinds `generatedId`, and `codeOf` takes
  // whichever is filled.
  const code = codeOf(person);
  return (
    <View style={{ alignItems: 'center', gap: Spacing.sm }}>
      <Photo uri={photoOf(person)} initials={initials(fullName, { fallback: '?' })} size={88} />
      <Words heading size="xl" bold centred>
        {fullName}
      </Words>
      {code ? <Words quiet>{`ID: ${code}`}</Words> : null}
      {phone ? (
        <Button label="Call" spoken={`Call ${fullName ?? ''}`} icon={Phone} onPress={() => call(phone)} />
      ) : null}
    </View>
  );
};

/**
 * One list serves all variants: a field that the person's query doesn't ask for is simply
 * undefined. Experience and class are tested before they are put into text, so an experience of 5
 * gives "5 years", but a missing one never gives "null years". "Eight" with section "B" gives
 * "Eight · B", and a section without a class is not shown. `as const` keeps each entry a pair of
 * label and value.
 */
const details = (one: Person) =>
  [
    ['Email', one.email],
    ['Phone', one.phone],
    ['Department', one.department],
    ['Designation', one.designation],
    ['Qualifications', one.qualifications],
    ['Experience', one.experienceYear && `${one.experienceYear} years`],
    ['Joining date', deviceDate(one.joiningDate)],
    ['Class', one.className && joinParts([one.className, one.sectionName], ' · ')],
    ['Group', one.groupNames],
    ['Roll number', one.rollNumber],
    ['Gender', one.gender],
    ['Date of birth', deviceDate(one.dateOfBirth)],
    ['Temporary address', one.temporaryAddress],
    ['Permanent address', one.permanentAddress],
  ] as const;

/**
 * The key joins both ids, because a teacher can have the same class in several sections. Missing
 * and empty subject lists both end in "No subject listed", as joining an empty list gives an empty
 * text.
 */
const Lessons = ({ person }: { person: Person }) => (
  <FactCard title="Teaching assignments" icon={BookOpen}>
    {person.assignments?.map((one) => (
      <View key={`${one.classId} ${one.sectionId}`}>
        <Words strong>{joinParts([one.className, one.sectionName], ' · ')}</Words>
        <Words quiet>{one.subjects?.join(', ') || 'No subject listed'}</Words>
      </View>
    ))}
  </FactCard>
);

/**
 * Picking `onMoved` from the sheet's props keeps its signature the same on the whole way down to
 * the editor.
 */
type AtHomeProps = { person: Person } & Pick<ProfileModalProps, 'onMoved'>;

/** A student's home, and the phone numbers of the parents. */
const AtHome = ({ person, onMoved }: AtHomeProps) => (
  <>
    <HomeCard person={person} onMoved={onMoved} />
    <FactCard title="Parents & guardians" icon={Users}>
      {person.guardians?.length ? (
        person.guardians.map((one) => (
          <Line key={one.guardianId}>
            <Column>
              <Words strong>{one.name}</Words>
              {one.relationship ? (
                <Words quiet style={{ textTransform: 'capitalize' }}>
                  {one.relationship}
                </Words>
              ) : null}
              {[one.phone, one.email].map((text) =>
                text ? (
                  <Words key={text} quiet>
                    {text}
                  </Words>
                ) : null,
              )}
            </Column>
            <CallButton phone={one.phone} name={one.name} />
          </Line>
        ))
      ) : (
        <Words quiet>No guardian details are available.</Words>
      )}
    </FactCard>
  </>
);

/**
 * Opens the editor from the card and hands a saved position to `onMoved`. The card itself
 * remembers no position.
 */
function HomeCard({ person, onMoved }: AtHomeProps) {
  const [open, setOpen] = useState(false);
  // The label below tests `latitude == null`, which covers null and undefined but not 0, a valid
  // latitude on the equator.
  const { studentId, fullName, latitude, longitude } = person;
  return (
    <FactCard title="Home location" icon={MapPin}>
      <HomePlace home={person}>
        <Button
          label={latitude == null ? 'Set location while visiting' : 'Update location'}
          onPress={() => setOpen(true)}
        />
      </HomePlace>
      <StudentLocationEditor
        open={open}
        studentId={studentId ?? ''}
        name={fullName || 'Student'}
        latitude={latitude}
        longitude={longitude}
        onClose={() => setOpen(false)}
        onSaved={onMoved}
      />
    </FactCard>
  );
}
