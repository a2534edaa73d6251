/*
 * Fetches one teacher and that teacher's class duties, and draws them as a profile page. The
 * route's id and code are gathered in `wanted`, one search text made from them goes to two
 * separate queries, and `findTeacher` picks the matching row from either answer. The teacher query
 * decides what the page is: profile, placeholder or error screen. The duties query is passed down
 * unfinished if need be, so that one card can wait or fail while the rest of the profile is
 * already there. The remaining helpers are stateless and turn parts of the teacher record into
 * cards.
 */
import { useLocalSearchParams } from 'expo-router';
import Award from 'lucide-react-native/icons/award';
import BookOpen from 'lucide-react-native/icons/book-open';
import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import School from 'lucide-react-native/icons/school';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import User from 'lucide-react-native/icons/user';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_CLASS_TEACHER_ASSIGNMENTS, GET_TEACHERS_QUERY } from '@/api/principal';
import { schoolDate } from '@/calendar/NepaliDate';
import { nepaliDate } from '@/calendar/written';
import { FactCard, type FactSection, Facts } from '@/common/Facts';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { TeacherHeader } from '@/common/headers/roleHeaders';
import { classLabel } from '@/common/words';
import { dial, mail } from '@/core/links';
import { Answered, type Asked, explain, type Received, useAsk } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { Button } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { IconWords, Spinner } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { ScreenColors } from '@/ui/palette';
import { RoomFor } from '@/ui/RoomFor';
import { initials, joinParts } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Teacher } from './teacher';

/**
 * Taken once when the module loads, so the helpers below can use these colours without being
 * passed them. `light` is the tint behind rows, numbers and chips, and `primary` is for the text
 * and icons on it.
 */
const { primary, light, gradient } = RoleColors.Teacher;

/** Finds a teacher by id, or else by the school's code. Missing codes don't match each other. */
export const findTeacher = <Row extends { generatedId: string | null }>(
  rows: readonly Row[] | null | undefined,
  id: (row: Row) => string | null,
  wanted: { id?: string; generatedId?: string },
) =>
  rows?.find((row) => wanted.id && id(row) === wanted.id) ??
  rows?.find((row) => wanted.generatedId && row.generatedId === wanted.generatedId);

/** The page of a teacher for principals, administrators and management, in the teachers' colours. */
export const TeacherDetails = () => (
  <ScreenColors value={RoleColors.Teacher}>
    <Details />
  </ScreenColors>
);

/**
 * Chooses between the profile, the placeholder and the error screen. The order of the checks
 * matters: a teacher who is found wins over `loading` and `error`, so the profile stays as long as
 * the data holds a matching row.
 */
function Details() {
  usePageTitle('Teacher');
  const parameters = useLocalSearchParams<{ id?: string; generatedId?: string }>();
  // A route parameter may be a text or, when it is repeated in the address, a list of texts.
  // Wrapping and flattening takes the first in both cases: 't1' gives 't1', ['t1', 't2'] gives
  // 't1', and a missing one stays undefined.
  const wanted = { id: [parameters.id].flat()[0], generatedId: [parameters.generatedId].flat()[0] };
  // The code is preferred as search text, and the id is used when the code is missing. `||` is
  // needed rather than `??`, because `openTeacher` sends '' for a missing value: id 't1' with code
  // '' must search for 't1'.
  const search = wanted.generatedId || wanted.id || '';
  // Shared by both queries, so that they are skipped together when there is nothing to search for.
  // `as const` keeps 'network-only' as a literal type instead of a plain string.
  const rest = { skip: !search, fetchPolicy: 'network-only' } as const;
  // One page of at most 50 matches is requested. The search is by text and may bring other
  // teachers too, which is why the first row isn't simply taken.
  const list = { page: 1, limit: 50, status: 'All', subject: '' };
  const teachers = useAsk({ query: GET_TEACHERS_QUERY, variables: { ...list, searchQuery: search }, ...rest });
  // Asked next to the teacher query, not after it, with the same search text. Its result plays no
  // part in the checks below, so slow or failed duties don't hold back the profile.
  const duties = useAsk({ query: GET_CLASS_TEACHER_ASSIGNMENTS, variables: { search }, ...rest });

  // Until an answer is there, `rows` is undefined and so is the result. The id is compared first
  // over the whole list, and the code is tried only if no id matches.
  const teacher = findTeacher(teachers.data?.getAllTeachers.teachers, (one) => one.personalInfoId, wanted);
  if (teacher) return <Profile teacher={teacher} duties={duties} wanted={wanted} />;
  // Comes after the check for a teacher, so that loading again doesn't replace a profile that can
  // be drawn with the placeholder.
  if (teachers.loading)
    return <Placeholder title="Loading teacher profile" text="Getting professional and class details…" />;
  // Reached when nothing is loading and no row matches: the query failed, the answer lacks the
  // teacher, or the address had neither id nor code. The text tells a failure from the other two
  // cases. A retry asks both queries again, and `allSettled` lets one fail without hiding the
  // result of the other.
  return (
    <ErrorScreen
      title="Profile unavailable"
      text={teachers.error ? explain(teachers.error) : 'We could not find the selected teacher profile.'}
      retry="Try again"
      // Without a search text nothing was asked. "Try Again" would then load all teachers.
      onRetry={() => (search ? Promise.allSettled([teachers.refetch(), duties.refetch()]) : undefined)}
    />
  );
}

/**
 * Derived from the query document, so a change to the fields asked for there shows up here as a
 * type error instead of at run time.
 */
type Duties = Asked<Received<ResultOf<typeof GET_CLASS_TEACHER_ASSIGNMENTS>>>;
/**
 * `wanted` is handed on because the duties answer is a list as well, and the teacher has to be
 * found in it by the same id or code.
 */
type ProfileProps = { teacher: Teacher; duties: Duties; wanted: { id?: string; generatedId?: string } };

/**
 * Lays out the page for a teacher who has been found. The duties go through `Answered`, which gets
 * the same `Responsibility` view in two roles: with an empty list inside `RoomFor` while waiting,
 * and with the found rooms afterwards. If the duties answer has no row for this teacher, the list
 * is empty and the card says that there is no class-teacher responsibility.
 */
function Profile({ teacher, duties, wanted }: ProfileProps) {
  // The experience card is left out when the list is null or empty, as is the ABOUT card without a
  // biography. The assigned classes differ: their card stays and shows a notice.
  const { fullName, teacherBio, teacherPreviousExperience: experience } = teacher;
  // A missing or empty status counts as active, and upper or lower case makes no difference. So
  // null and 'ACTIVE' both give the green pill, while a status with any other word, such as 'On
  // leave', gives the red 'Inactive' one.
  const active = (teacher.teacherStatus || 'active').toLowerCase() === 'active';
  return (
    <Page
      header={
        <TeacherHeader kicker="Teacher Directory" title="Teacher Profile" centred gradient={gradient}>
          <Line gap="md">
            <Photo
              uri={teacher.profilePicture}
              initials={initials(fullName || 'Teacher')}
              size={64}
              color={primary}
              background={Colors.surface}
            />
            <Column gap={Spacing.xs}>
              <Words size="lg" bold color={Colors.textOnPrimary}>
                {fullName || 'Unnamed Teacher'}
              </Words>
              <Words color={Colors.textOnPrimary}>{teacher.department || 'Teaching Faculty'}</Words>
              <Line wrap>
                <Pill dot text={active ? 'Active' : 'Inactive'} tone={active ? 'emerald' : 'red'} />
                <Pill text={teacher.generatedId || 'No ID'} />
              </Line>
            </Column>
          </Line>
        </TeacherHeader>
      }
      reload={<GlobalRefreshControl color={primary} />}
      gap="md"
    >
      <Contact {...teacher} />
      {teacherBio ? (
        <Card>
          <Words size="sm" bold quiet>
            ABOUT
          </Words>
          <Words selectable style={{ lineHeight: 20 }}>
            {teacherBio}
          </Words>
        </Card>
      ) : null}
      <FactCard icon={ShieldCheck} title="Class Teacher Responsibility">
        <Answered
          card
          asked={duties}
          waiting={
            <RoomFor what={<Responsibility rooms={[]} />}>
              <IconWords icon={Spinner} tint={primary} quiet>
                Checking class responsibility…
              </IconWords>
            </RoomFor>
          }
        >
          {({ generateTeacherListForClassTeacherAssignment: answer }) => (
            <Responsibility rooms={findTeacher(answer.data, (one) => one.teacherId, wanted)?.classTeacherOf ?? []} />
          )}
        </Answered>
      </FactCard>
      <Assignments rows={teacher.teacherClassAssignment ?? []} />
      <Facts stacked sections={factsOf(teacher)} />
      {experience?.length ? <Experience rows={experience} /> : null}
    </Page>
  );
}

/**
 * Both buttons stay enabled without a number or address. Pressing one then explains in a dialog
 * what is missing, so `dial` and `mail` aren't called with an empty value.
 */
const Contact = ({ phone, email }: Teacher) => (
  <Card style={{ padding: Spacing.xs }}>
    <Line gap="xs">
      <Button
        look="plain"
        label="Call"
        icon={Phone}
        style={{ flex: 1 }}
        onPress={() =>
          phone
            ? dial(phone, { refused: ['Unable to open', 'Calling is unavailable.'] })
            : tell('Phone unavailable', 'Phone number is not available.')
        }
      />
      <Button
        look="plain"
        label="Email"
        icon={Mail}
        style={{ flex: 1, borderRadius: 0, borderLeftWidth: 1, borderColor: Colors.border }}
        onPress={() =>
          email
            ? mail(email, '', '', { refused: ['Unable to open', 'Email is unavailable.'] })
            : tell('Email unavailable', 'Email address is not available.')
        }
      />
    </Line>
  </Card>
);

/**
 * The notice inside a card whose list is empty. `Responsibility` and `Assignments` share it, so
 * both cards keep the same look when they have no rows.
 */
const Nothing = ({ title, text }: { title: string; text: string }) => (
  <View style={{ gap: 2, paddingVertical: Spacing.md }}>
    <Words strong>{title}</Words>
    <Words size="sm" quiet>
      {text}
    </Words>
  </View>
);

/**
 * Just the fields that `Responsibility` reads. All may be null, so the view has to cope with a
 * room that is only partly known.
 */
type Room = { classId: string | null; className: string | null; sectionName: string | null };
/**
 * The key joins class and section, because a teacher may be responsible for two sections of one
 * class: 'c8 A' and 'c8 B' stay apart where 'c8' alone would occur twice. A missing section name
 * is shown as nothing, not as the word "null".
 */
const Responsibility = ({ rooms }: { rooms: readonly Room[] }) =>
  rooms.length ? (
    rooms.map(({ classId, className, sectionName }) => (
      <Line
        key={`${classId} ${sectionName}`}
        gap="md"
        style={{ padding: Spacing.md, borderRadius: Spacing.md, backgroundColor: light }}
      >
        <School size={20} color={primary} />
        <Column>
          <Words strong>{classLabel(className)}</Words>
          <Words size="sm" quiet>{`Section ${sectionName ?? ''} · Class Teacher`}</Words>
        </Column>
      </Line>
    ))
  ) : (
    <Nothing title="Not assigned as class teacher" text="This teacher has no class-teacher responsibility." />
  );

/**
 * Trims before testing, so a text of nothing but spaces counts as missing: null, '' and '  ' give
 * 'Not provided', and ' Science ' gives 'Science'.
 */
const known = (text: string | null) => text?.trim() || 'Not provided';

/**
 * The number in the circle is the position in the list, starting at 1, and not an id. The same
 * position serves as key, counted from 0, for a row without an id of its own. The title counts the
 * rows as they are, so an empty list reads 'Assigned Classes (0)' above the notice.
 */
const Assignments = ({ rows }: { rows: NonNullable<Teacher['teacherClassAssignment']> }) => (
  <FactCard icon={BookOpen} title={`Assigned Classes (${rows.length})`}>
    {rows.length ? (
      rows.map((one, at) => (
        <Line key={one.ClassAssignId ?? at} gap="md" style={{ paddingVertical: Spacing.xs }}>
          <View
            style={{
              width: 28,
              height: 28,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: 14,
              backgroundColor: light,
            }}
          >
            <Words size="sm" bold color={primary}>
              {at + 1}
            </Words>
          </View>
          <Column>
            <Words strong>{known(one.subject)}</Words>
            <Words size="sm" quiet>{`${classLabel(known(one.class))} · Section ${known(one.section)}`}</Words>
          </Column>
        </Line>
      ))
    ) : (
      <Nothing title="No teaching assignments" text="Assigned classes and subjects will appear here." />
    )}
  </FactCard>
);

/**
 * Prepares the sections for `Facts`. A section holds a title, an icon and a list of facts, and the
 * first one may add an element of its own after them. A fact is a label with a value, where null
 * means unknown. The health facts carry 'None reported' as a third entry, since general words for
 * a missing value would say something different there.
 */
function factsOf(teacher: Teacher): FactSection[] {
  // Null and '' become 0, and a text that is no number becomes NaN. Both are falsy, so the fact
  // below gets null instead of '0 years' or 'NaN years'. 1 gives '1 year' and 5 gives '5 years'.
  const years = Number(teacher.experienceYear);
  // Blank entries are dropped, and a missing list becomes an empty one: ['B.Ed', ' '] leaves
  // ['B.Ed']. The length then decides where qualifications appear, so blanks must be gone before
  // it is read.
  const qualifications = teacher.qualification?.filter((one) => one.trim()) ?? [];
  const address = joinParts(
    [
      teacher.teacherStreetAddress,
      teacher.teacherCity,
      teacher.teacherState,
      teacher.teacherPinCode,
      teacher.teacherCountry,
    ],
    ', ',
  );
  // Qualifications take one of two forms, never both: a plain fact with null when there are none,
  // or labelled chips as the section's fourth entry when there are some. The two conditions must
  // stay opposites. The joining date is formatted only if `schoolDate` can make something of it,
  // so `nepaliDate` isn't given a missing date.
  return [
    [
      'Professional Information',
      BriefcaseBusiness,
      [
        ['Department', teacher.department],
        ['Joining date', schoolDate(teacher.joiningDate) && nepaliDate(teacher.joiningDate, 'long')],
        ['Experience', years ? `${years} year${years === 1 ? '' : 's'}` : null],
        ...(qualifications.length ? [] : [['Qualifications', null] as const]),
      ],
      qualifications.length ? (
        <View key="qualifications" style={{ gap: Spacing.sm }}>
          <Words size="sm" quiet>
            Qualifications
          </Words>
          <Line wrap>
            {qualifications.map((one) => (
              <View key={one} style={{ padding: Spacing.sm, borderRadius: Spacing.sm, backgroundColor: light }}>
                <IconWords icon={GraduationCap} gap="xs" size="sm" strong color={primary}>
                  {one}
                </IconWords>
              </View>
            ))}
          </Line>
        </View>
      ) : null,
    ],
    [
      'Contact & Address',
      MapPin,
      [
        ['Email', teacher.email],
        ['Phone', teacher.phone],
        ['Alternate phone', teacher.teacherAlternatePhone],
        ['Address', address],
      ],
    ],
    [
      'Personal Details',
      User,
      [
        ['Gender', teacher.gender],
        ['Ethnicity', teacher.ethnicity],
        ['Blood group', teacher.bloodGroup],
      ],
    ],
    [
      'Health Information',
      HeartPulse,
      [
        ['Medical conditions', teacher.medicalConditions, 'None reported'],
        ['Allergies', teacher.allergies, 'None reported'],
        ['Current medications', teacher.currentMedications, 'None reported'],
      ],
    ],
    [
      'Emergency Contact',
      CircleAlert,
      [
        ['Name', teacher.teacherEmergencyContactName],
        ['Relationship', teacher.teacherEmergencyRelationship],
        ['Phone', teacher.teacherEmergencyContactPhone],
      ],
    ],
  ];
}

/**
 * Needs no notice for an empty list, because `Profile` leaves the card out in that case. Role and
 * dates are joined from two parts, and the words after `||` stand in when the joined text is
 * empty. A row without an id uses its position as key.
 */
const Experience = ({ rows }: { rows: NonNullable<Teacher['teacherPreviousExperience']> }) => (
  <FactCard icon={Award} title="Previous Experience">
    {rows.map((one, at) => (
      <View key={one.PerviousExperienceId ?? at} style={{ gap: 2, paddingVertical: Spacing.xs }}>
        <Words strong>{one.schoolName || 'Not provided'}</Words>
        <Words quiet>{joinParts([one.position, one.subjectTaught], ' · ') || 'Role not provided'}</Words>
        <Words size="sm" quiet>
          {joinParts([one.fromyear, one.toyear], ' – ') || 'Dates not provided'}
        </Words>
      </View>
    ))}
  </FactCard>
);
