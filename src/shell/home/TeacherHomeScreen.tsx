/*
 * Puts together the teachers' home for one day. Three questions to the server feed it: the routine
 * gives the hero, the number of periods and the timeline, the notices give a figure and the board,
 * and today's status gives the check-in figure and the check-in card. After a punch the cards ask
 * for the status again through the same `today`, so that figure and card agree. The sections under
 * the check-in wait until the attendance mode is ready; the hero, the figures and the check-in
 * don't.
 */
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Users from 'lucide-react-native/icons/users';
import { GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { GET_TEACHER_ROUTINE, GET_TEACHER_TODAY_ATTENDANCE_STATUS } from '@/api/teacher';
import { periodLine, routineLine, useLessons, withoutRoutine } from '@/common/day/lessons';
import { ShiftAttendanceCard } from '@/common/day/ShiftAttendanceCard';
import { HomeStatCard, StatRow } from '@/common/HomeStatCard';
import { LinkCard } from '@/common/LinkCard';
import { schoolName } from '@/common/schoolName';
import { WaitingCard } from '@/common/WaitingCard';
import { classLabel } from '@/common/words';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { Answered, figure, loaded, useAsk } from '@/data/ask';
import { EmptyCard } from '@/ui/Card';
import { FailureWords } from '@/ui/ErrorScreen';
import { Section } from '@/ui/Section';
import { joinParts } from '@/ui/text';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { TeacherCheckInCard } from './CheckInCard';
import { DayTimeline } from './DayTimeline';
import { HomeHero } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { TEACHER_HOME_TILES } from './tiles/teacher';
import { useAttendanceMode } from './useAttendanceMode';
import { useHomeViewMode } from './viewMode';
import { useVisibleTiles } from './visibleTiles';

const COLOR = RoleColors.Teacher.primary;

/** The teachers' home. The key starts a new one at midnight, so that it doesn't show yesterday's check-in. */
export const TeacherHomeScreen = () => <TeacherDay key={useToday()} />;

/**
 * Holds all the state of one day, apart from the screen so that the key can throw it away. At
 * midnight a new key mounts a new TeacherDay, whose status starts out empty and is asked for
 * again.
 */
function TeacherDay() {
  const { userDetails } = useAuth();
  // A loaded answer may hold null in place of a routine, so everything below reads
  // getTeacherRoutine with `?.`.
  const routine = useAsk({ query: GET_TEACHER_ROUTINE, orNull: true });
  const notices = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  // Shift-wise schools get a card that punches for each shift, the others a single check-in. The
  // choice between the two is drawn even before isReady, which only holds back the sections below.
  const [isShiftWise, isReady] = useAttendanceMode('TEACHER');
  // With "no-cache" Apollo neither reads this answer from its cache nor writes it there. A status
  // saved yesterday therefore can't come back and disable today's button. The price is that
  // without the server there is no status at all, and the code below has to cope with undefined.
  const today = useAsk({ query: GET_TEACHER_TODAY_ATTENDANCE_STATUS, fetchPolicy: 'no-cache' });
  const tiles = useVisibleTiles(TEACHER_HOME_TILES);
  const [mode, setMode] = useHomeViewMode();

  // `next` decides what the hero shows: the coming class with its start time, or a greeting when
  // there is none. The timeline gets the same `next`, so the two can't disagree.
  const { lessons, next } = useLessons(routine.data?.getTeacherRoutine);
  // An empty list stands in until the notices come, so that the board and the figure can use it
  // without a check.
  const board = notices.data?.getStudentNotification.data ?? [];
  // Used twice: for the status on the screen, and for the one that the check-in card gets back
  // from its refetch. The card needs that fresh status as a result, because the `status` it was
  // drawn with is the one from before the press.
  const read = (data: typeof today.data) => data?.getTeacherTodayAttendanceStatus.data;
  const status = read(today.data);
  // Only a canCheckIn of false reads "Done", also when the teacher has checked out as well. Null
  // or a missing status counts as true, so `?? true` must not become a plain truth test: null
  // would then read "Done". The word appears only once there is an answer, but the colour is used
  // for the border from the start.
  const [word, color] = (status?.canCheckIn ?? true) ? ['Pending', Tones.emerald.icon] : ['Done', Tones.rose.icon];
  // When there is no routine, the card reads "0" in place of a figure from the request, and the
  // timeline gives way to "No Classes Today" rather than to a failure.
  const without = withoutRoutine(routine);
  // A period can have several subjects, and the hero names the first. If that has no name, the
  // title falls back to the name of the period, and then to an empty text.
  const subject = next?.subjects[0];

  // The shift card only sets off a refetch of the status, while the check-in card waits for its
  // result. Both have to go through today.refetch, or the "Check-in" figure above them would stay
  // as it was before the punch.
  return (
    <HomePage title="Teacher Dashboard 👋">
      <HomeHero
        roomy
        gradient={[Tones.emerald.ink, Tones.emerald.icon, Colors.success]}
        {...(next
          ? {
              pill: { icon: Clock, text: 'NEXT CLASS' },
              right: next.startTime,
              title: subject?.subjectName || next.periodName || '',
              line: joinParts([periodLine(next), classLabel(subject?.className)], '  ·  '),
            }
          : {
              pill: { icon: GraduationCap, text: `${schoolName(userDetails).toUpperCase()} · TEACHER` },
              title: 'Have a great day!',
              line: routineLine(routine, 'Your schedule is ready. Check Quick Access below.'),
            })}
      />
      <StatRow>
        <HomeStatCard
          roomy
          label="Periods"
          value={without ? '0' : figure(routine, lessons.length)}
          sub={shiftSummary(lessons) || 'Today'}
          border={COLOR}
        />
        <HomeStatCard label="Notices" value={figure(notices, board.length)} sub="Unread" border={Tones.amber.icon} />
        <HomeStatCard
          label="Check-in"
          value={today.data ? word : figure(today, 0)}
          small={!!today.data}
          color={today.data && color}
          sub={today.failed ? <FailureWords text="Not loaded" onRetry={today.refetch} of="Check-in" /> : 'Status'}
          border={color}
        />
      </StatRow>
      {isShiftWise ? (
        <ShiftAttendanceCard personType="TEACHER" onPunched={today.refetch} />
      ) : (
        <TeacherCheckInCard status={status} refetch={() => loaded(today.refetch()).then(read)} />
      )}
      {isReady ? (
        <>
          <Section title="Attendance">
            <LinkCard
              icon={Users}
              tone="emerald"
              title="Class Teacher Attendance"
              text="Day-wise student attendance"
              route="/(teacherScreen)/class-teacher-attendance"
            />
            <LinkCard
              icon={ClipboardCheck}
              tone="sky"
              title="Class Period Attendance"
              text="Period-wise attendance"
              route="/(teacherScreen)/class-period-attendance"
            />
          </Section>
          <Section title="Classroom">
            <LinkCard
              icon={ClipboardList}
              tone="indigo"
              title="Assignments"
              text="Create & manage assignments"
              route="/(teacherScreen)/assignments"
            />
            <LinkCard
              icon={BookOpenCheck}
              tone="rose"
              title="Homework"
              text="Assign daily homework"
              route="/(teacherScreen)/homework"
            />
          </Section>
          <HomeQuickAccessSection tiles={tiles} mode={mode} onMode={setMode} />
          <Section title="Your Day, In Order">
            {without ? (
              <EmptyCard
                icon={Clock}
                title="No Classes Today"
                text="No schedule assigned yet. Contact your administrator."
              />
            ) : (
              <Answered card asked={routine} waiting={<WaitingCard text="Loading schedule…" />}>
                {({ getTeacherRoutine }) => (
                  <DayTimeline
                    lessons={lessons}
                    next={next}
                    breaks={getTeacherRoutine?.breakTime}
                    tone="emerald"
                    more={({ subjects: [subject] }) =>
                      joinParts([classLabel(subject?.className), subject?.sectionName], ' ')
                    }
                    empty="Enjoy your day off!"
                  />
                )}
              </Answered>
            )}
          </Section>
          <HomeNoticeBoard asked={notices} notices={board} seeAllRoute="/(teacherScreen)/notices" />
        </>
      ) : (
        <WaitingCard />
      )}
    </HomePage>
  );
}

/** Counts the periods of each shift: "Morning: 2 · Day: 1". */
export function shiftSummary(periods: readonly { shiftName: string | null }[]) {
  // A Map keeps the order in which its keys were added, so the shifts come out in the order of
  // their first periods.
  const counts = new Map<string, number>();
  // Trimming makes "Day " and "Day" one shift, and turns a name of spaces into an empty one.
  for (const name of periods.map(({ shiftName }) => shiftName?.trim())) {
    // Periods without a shift are left out, so the counts can add up to less than the number of
    // periods.
    if (name) counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  // "Morning", "Day " and "Morning" give [Morning, 2] and [Day, 1]. With no named shift the result
  // is '', and the card says "Today" in its place.
  return [...counts].map(([name, count]) => `${name}: ${count}`).join(' · ');
}
