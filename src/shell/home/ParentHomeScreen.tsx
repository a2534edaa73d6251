/*
 * Builds the parent's home from one chain of requests and a few independent ones. The children are
 * asked for first, and the id of the first child then releases the request for the routine, which
 * feeds the schedule and the count of periods. Attendance is asked for separately, by a component
 * that borrows the list of children only to draw rows before its own answer is there. Until the
 * number of children is known or the wait has grown too long, a waiting card stands in for
 * everything below the attendance.
 */
import Clock from 'lucide-react-native/icons/clock';
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import { GET_CLASS_ROUTINE_BY_PARENT, GET_TODAY_ATTENDANCE_FOR_ALL_CHILDREN } from '@/api/parent';
import { GET_PARENT_NOTIFICATION } from '@/api/shared';
import { useLessons, withoutRoutine } from '@/common/day/lessons';
import { HomeStatCard, StatRow } from '@/common/HomeStatCard';
import { useChildren } from '@/common/people/children';
import { schoolName } from '@/common/schoolName';
import { WaitingCard } from '@/common/WaitingCard';
import { classLabel } from '@/common/words';
import { useAuth } from '@/core/auth';
import { useToday, useTooLong } from '@/core/clock';
import { Answered, type Asked, figure, Outdated, useAsk } from '@/data/ask';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { byWord, initials } from '@/ui/text';
import { Colors, pairOf, RoleColors, Spacing, type Tone, Tones } from '@/ui/tokens';
import { useEver } from '@/ui/useEver';
import { Words } from '@/ui/Words';
import { DayTimeline } from './DayTimeline';
import { HomeHero, WHITE_GLOW } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { PARENT_HOME_TILES } from './tiles/parent';
import { useHomeViewMode } from './viewMode';
import { allRatherThanNone, useVisibleTiles } from './visibleTiles';

const COLOR = RoleColors.Parent.primary;

/** The parent's home, with today's attendance of all children and the lessons of the first one. */
export function ParentHomeScreen() {
  const { userDetails } = useAuth();
  // The list falls back to empty, so an empty list alone doesn't mean that the parent has no
  // children. Whether the request is loading, failed or answered stays in `family`, which has to
  // be consulted as well.
  const { children = [], ...family } = useChildren();
  const child = children[0];
  // This request depends on the one above: it is skipped until there is a child with an id, so the
  // empty string is only a filler for the variable's type.
  const routine = useAsk({
    query: GET_CLASS_ROUTINE_BY_PARENT,
    variables: { studentId: child?.studentId ?? '' },
    skip: !child?.studentId,
    orNull: true,
  });
  const notices = useAsk({ query: GET_PARENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  const tiles = useVisibleTiles(PARENT_HOME_TILES, allRatherThanNone);
  const [mode, setMode] = useHomeViewMode();

  const { lessons, next } = useLessons(routine.data?.getClassRoutineByParent);
  const board = notices.data?.getParentNotification.data ?? [];
  // The schedule reports the state of the request it really waits for. Without a child the routine
  // was skipped and has nothing to report, so a failure to load the children shows up here instead
  // of passing for "No Student Linked".
  const day: Asked = child ? routine : family;
  // Text when the routine failed because there is none, which is an ordinary state and not an
  // error. It replaces the whole schedule and makes the periods '0' instead of '—'. "Student is
  // not enrolled" contains "not enrolled" and gets the text about enrolment; "No routine" gets the
  // one about the school admin.
  const without = withoutRoutine(routine);
  // True for the first load only. A reload with children already on the screen must not bring the
  // waiting card back.
  const asking = family.loading && !family.data;
  const tooLong = useTooLong(asking);
  // Ends when the answer arrives or when the wait gets too long, whichever is first. In the second
  // case the page opens while `children` is still empty and `asking` still true, so the hero shows
  // '…' as its line.
  const unknown = !tooLong && asking;
  // If the children are loaded late, the tiles can be pressed already. The attendance is then shown below the tiles, so that none moves.
  const late = useEver(tooLong);
  // The day is the key, so at a change of date React mounts a new component, which asks again
  // instead of keeping yesterday's marks on the screen. The element is placed either above or
  // below the tiles, depending on `late`, but not in both. While the children are unknown it is
  // mounted without them: it draws nothing, yet its request is already under way.
  const attendance = <TodayAttendance key={useToday()} family={unknown ? undefined : children} />;

  return (
    <HomePage title="Parent Dashboard 👋">
      <HomeHero
        gradient={[Tones.violet.ink, ...RoleColors.Parent.gradient]}
        glow={WHITE_GLOW}
        pill={{ icon: Users, text: `${schoolName(userDetails).toUpperCase()} · PARENT` }}
        title={child?.studentName || 'Your Children'}
        line={
          child
            ? `${classLabel(child.studentClass || '—')} · ${child.studentSection ?? ''}`
            : asking
              ? '…'
              : 'Track your children academic journey below.'
        }
      />
      {!late && attendance}
      {/* The list above has a line for each child. Until their number is known, nothing below can be pressed, since it will move. */}
      {unknown ? (
        <WaitingCard />
      ) : (
        <>
          <StatRow>
            <HomeStatCard label="Children" value={figure(family, children.length)} sub="Enrolled" border={COLOR} />
            <HomeStatCard
              label="Notices"
              value={figure(notices, board.length)}
              sub="Unread"
              border={Tones.amber.icon}
            />
            <HomeStatCard
              label="Periods"
              value={without ? '0' : figure(day, lessons.length)}
              sub="Today"
              border={Tones.sky.icon}
            />
          </StatRow>
          <HomeQuickAccessSection tiles={tiles} mode={mode} onMode={setMode} />
          <Section title={child?.studentName ? `${child.studentName}'s Day` : "Today's Schedule"}>
            {without ? (
              <EmptyCard
                icon={Clock}
                title="Schedule Unavailable"
                text={
                  without.includes('not enrolled')
                    ? 'Your child is not enrolled in any class yet.'
                    : 'No routine assigned yet. Please contact your school admin.'
                }
              />
            ) : (
              <Answered
                card
                asked={day}
                waiting={<WaitingCard text="Loading schedule…" />}
                failure={child && { title: 'Schedule Unavailable' }}
              >
                {() =>
                  child ? (
                    <DayTimeline
                      lessons={lessons}
                      next={next}
                      breaks={routine.data?.getClassRoutineByParent?.breakTime}
                      tone="violet"
                      more={({ subjects: [subject] }) => subject?.teacherName}
                      empty="Enjoy the day!"
                    />
                  ) : (
                    <EmptyCard
                      icon={Clock}
                      title="No Student Linked"
                      text="Contact your school admin to link a student."
                    />
                  )
                }
              </Answered>
            )}
          </Section>
          <HomeNoticeBoard asked={notices} notices={board} seeAllRoute="/(parentScreen)/notices" />
          {late && attendance}
        </>
      )}
    </HomePage>
  );
}

/**
 * Other words have no tone here and fall back to slate where the pill is drawn. That covers the
 * placeholders '…' and '—' as well as an empty status.
 */
const toneOf = byWord<Tone>({ present: 'emerald', absent: 'rose', late: 'amber' });

/**
 * The little that a row needs before the marks are there.
 */
type Child = { studentId?: string | null; studentName?: string | null };

/** The attendance of each child today. `family` is undefined until the number of children is known. */
function TodayAttendance({ family }: { family: readonly Child[] | undefined }) {
  // Never from the cache, which may hold yesterday's marks.
  const attendance = useAsk({ query: GET_TODAY_ATTENDANCE_FOR_ALL_CHILDREN, fetchPolicy: 'no-cache' });
  const marks = attendance.data?.getTodayAttendanceForAllChildren.data ?? [];
  const unknown = family?.map((child) => ({ ...child, status: attendance.failed ? '—' : '…' })) ?? [];
  const rows = attendance.data ? marks : unknown;
  // This comes after the hook, so the request starts while the children are still loading. Marks
  // that arrive first are held back until then.
  if (!family) return null;
  return (
    <>
      <Outdated asked={attendance} />
      {rows.length ? (
        <Section title="Today Attendance">
          <Card style={{ gap: 0, paddingVertical: 0 }}>
            {rows.map(({ studentId, studentName, status }, at) => (
              <View accessible key={studentId} style={{ borderTopWidth: at ? 1 : 0, borderColor: Colors.border }}>
                <Line gap="md" style={{ paddingVertical: Spacing.md }}>
                  <Photo initials={initials(studentName, { upper: false })} size={40} />
                  <Words size="md" strong lines={2} style={{ flex: 1 }}>
                    {studentName}
                  </Words>
                  <Pill
                    small
                    letters="capitalize"
                    colors={pairOf(toneOf(status) ?? 'slate')}
                    text={status || 'Not Marked'}
                  />
                </Line>
              </View>
            ))}
          </Card>
        </Section>
      ) : null}
    </>
  );
}
