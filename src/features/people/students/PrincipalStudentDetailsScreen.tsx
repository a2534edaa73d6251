/*
 * Shows one student's record, with buttons to edit it, set the home location and reset the
 * password. The student is picked by the id from the route: first from the record that the list
 * handed over, then from the server's answer. `StudentDetails` makes this choice and passes the
 * record down to `Profile`, together with `read`, which the edit form uses to get the newest
 * record. Without a record, the page shows that it is loading, that the search failed or that
 * there is no such student.
 */
import { useLocalSearchParams } from 'expo-router';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Pencil from 'lucide-react-native/icons/pencil';
import Phone from 'lucide-react-native/icons/phone';
import LockReset from 'lucide-react-native/icons/rotate-ccw-key';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { schoolDate } from '@/calendar/NepaliDate';
import { type FactSection, Facts } from '@/common/Facts';
import { StudentLocationEditor } from '@/common/location/StudentLocationEditor';
import { fullName } from '@/common/words';
import { useRecordParam } from '@/core/recordParam';
import { explain, useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { ErrorScreen, FailureLine } from '@/ui/ErrorScreen';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Press } from '@/ui/Press';
import { ScreenColors, useScreenColors } from '@/ui/palette';
import { initials, joinParts } from '@/ui/text';
import { Colors, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { RESET_STUDENT_PASSWORD, SEARCH_STUDENT_PROFILE } from '../documents';
import { PersonPage, Unavailable } from '../PersonPage';
import { useResetPassword } from '../useResetPassword';
import { EditStudent } from './EditStudent';
import { groupsOf, type Student } from './student';

/** The page of a student. It has the administrators' colours, even for principals. */
export const PrincipalStudentDetailsScreen = () => (
  <ScreenColors value={RoleColors.Admin}>
    <StudentDetails />
  </ScreenColors>
);

/** Shows the record from the list at once, and the server's own one as soon as it comes. */
function StudentDetails() {
  const parameter = useLocalSearchParams<{ id?: string }>().id;
  const handed = useRecordParam<Student>('details');
  // A repeated parameter comes as a list at run time, although the type says text. Wrapping and
  // flattening turns both 's2' and ['s2', 's3'] into 's2'. With neither a parameter nor a handed
  // record the id is empty and the search is skipped.
  const id = [parameter].flat()[0] || handed?.studentId || '';
  const search = useAsk({
    query: SEARCH_STUDENT_PROFILE,
    variables: { searchQuery: id },
    skip: !id,
    fetchPolicy: 'network-only',
  });
  // The search may return other students too, so the right one is picked by its id.
  const among = (students: readonly Student[] | undefined) => students?.find((one) => one.studentId === id);
  const answer = search.data?.searchStudentProfile;
  // Once there is an answer, the handed record no longer counts, even if the answer lacks the
  // student. An empty list is truthy, so it leads to the unavailable page and not back to the old
  // record. The handed record has to pass the same check by id.
  const student = answer ? among(answer) : among(handed && [handed]);
  // Gives the edit form the record as the server has it now, or undefined when the search no
  // longer returns this student.
  async function read() {
    const { data, error } = (await search.refetch()) as { data?: typeof search.data; error?: Error };
    // An error may come inside the result. It is thrown here, since the caller would otherwise
    // take a failed read for a student who does not exist.
    if (error) throw error;
    return among(data?.searchStudentProfile);
  }

  // A record that can be shown goes before the loading and error pages, so a failed search appears
  // as a line above the buttons. The key mounts a new `Profile` for another id, so an open sheet
  // or typed text does not pass from one student to the next.
  if (student)
    return (
      <Profile key={id} student={student} read={read}>
        {search.failed ? <FailureLine text={explain(search.error)} onRetry={search.refetch} /> : null}
      </Profile>
    );
  if (search.loading) return <Placeholder text="Loading student profile..." />;
  // A search that failed can be tried again. One that ended without this student, or was skipped
  // for lack of an id, gets the page without a retry.
  return search.failed ? (
    <ErrorScreen text={explain(search.error)} onRetry={search.refetch} />
  ) : (
    <Unavailable title="Student profile unavailable" />
  );
}

type ProfileProps = { student: Student; read: () => Promise<Student | undefined>; children: React.ReactNode };

function Profile({ student, read, children }: ProfileProps) {
  const [editing, setEditing] = useState(false);
  const [locating, setLocating] = useState(false);
  const { resetting, reset } = useResetPassword(RESET_STUDENT_PASSWORD, 'studentId');
  // The name may be empty, and each use then puts in words that fit its place: "Student" as the
  // title, "this student" for the reset.
  const name = fullName(student);
  return (
    <PersonPage
      name={name || 'Student'}
      code={`ID: ${student.studentGeneratedId || student.studentId || '—'}`}
      initials={initials(student.firstName, { words: 1, fallback: 'S' }) + initials(student.lastName, { words: 1 })}
      state={<Pill text={student.status || 'Status unavailable'} letters="uppercase" />}
    >
      {children}
      <Line style={{ alignItems: 'stretch' }}>
        <Action icon={Pencil} label="Edit" onPress={() => setEditing(true)} />
        <Action icon={MapPin} label="Home Location" onPress={() => setLocating(true)} />
        <Action
          icon={LockReset}
          label={resetting ? 'Resetting...' : 'Reset Password'}
          disabled={resetting}
          onPress={() => reset(student.studentId, name || 'this student')}
        />
      </Line>
      <Facts sections={factsOf(student)} />
      <EditStudent open={editing} onClose={() => setEditing(false)} student={student} read={read} />
      <StudentLocationEditor
        open={locating}
        onClose={() => setLocating(false)}
        studentId={student.studentId ?? ''}
        name={name || 'Student'}
      />
    </PersonPage>
  );
}

type ActionProps = { icon: Icon; label: string; onPress: () => unknown; disabled?: boolean };

/**
 * `icon` is renamed to `Picture` because JSX takes a name in lower case for a built-in element.
 * The buttons share the width of their line equally through `flex: 1`, and a disabled button keeps
 * its opacity of 0.5 even when pressed.
 */
const Action = ({ icon: Picture, label, onPress, disabled = false }: ActionProps) => (
  <Press
    role="button"
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => ({
      ...Shadow.sm,
      flex: 1,
      minHeight: 72,
      alignItems: 'center',
      justifyContent: 'center',
      gap: Spacing.xs,
      padding: Spacing.sm,
      borderRadius: Radius.md,
      backgroundColor: Colors.surface,
      opacity: disabled ? 0.5 : pressed ? 0.7 : 1,
    })}
  >
    <Picture size={20} color={useScreenColors().primary} />
    <Words size="sm" strong centred>
      {label}
    </Words>
  </Press>
);

/**
 * Sorts the record into the three sections of the page. For a student in several groups, just the
 * first one is named here.
 */
function factsOf(student: Student): FactSection[] {
  const { dateOfBirthBS, dateOfBirthAD } = student;
  // When `schoolDate` gives no date, the record's own text stands in, so a date that can't be read
  // is still visible.
  const english = schoolDate(dateOfBirthAD)?.toLocaleDateString() ?? dateOfBirthAD;
  // Each calendar gets its label only if its date is there. A student with just the BS date
  // 2066-11-21 is shown as "BS: 2066-11-21", without an empty "AD:".
  const born = joinParts([dateOfBirthBS && `BS: ${dateOfBirthBS}`, english && `AD: ${english}`], ' · ');
  return [
    [
      'Academic',
      GraduationCap,
      [
        ['Class', student.studentClass?.className, 'Not assigned'],
        ['Section', student.studentSection?.sectionName, 'Not assigned'],
        ['Group', groupsOf(student)[0]?.groupName, 'No group'],
        ['Roll Number', student.rollNumber, 'Not assigned'],
      ],
    ],
    [
      'Personal',
      User,
      [
        ['Gender', student.gender, 'Not specified'],
        ['Date of Birth', born, 'Not specified'],
      ],
    ],
    [
      'Contact',
      Phone,
      [
        ['Phone', student.phone],
        ['Email', student.email, undefined, { icon: Mail }],
        ['Address', student.temporaryAddress?.street, undefined, { icon: MapPin }],
      ],
    ],
  ];
}
