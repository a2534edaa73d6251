/*
 * Sets the day's attendance of students and teachers side by side, from three sources: the school
 * summary with its ready-made rates, the counts of students, and a list of teachers from which the
 * counts are made here. Which teacher query runs depends on the role, and the rest of the screen
 * works with the chosen one only. The cards at the top prefer a percentage worked out from counts
 * and fall back on the summary's rate. Each section below shows the counts of its own request and
 * leads to the full screen.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import UserCheck from 'lucide-react-native/icons/user-check';
import { ActivityIndicator } from 'react-native';
import { GET_DAYWISE_ATTENDANCE_ANALYTICS, GET_PAGINATED_TEACHER_ATTENDANCE } from '@/api/principal';
import { useSchoolSummary } from '@/common/day/summary';
import { HomeStatCard, StatRow } from '@/common/HomeStatCard';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { openRoute } from '@/common/openRoute';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { normalizeRoleValue } from '@/core/roles';
import { type Asked, figure, Outdated, useAsk } from '@/data/ask';
import { Button, type Icon } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { type Figure, Figures } from '@/ui/Figures';
import { IconTitle } from '@/ui/IconTitle';
import { Page } from '@/ui/Page';
import { wholePercent } from '@/ui/text';
import { RoleColors, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { presence } from '../colors';
import { GET_ADMIN_TEACHER_ATTENDANCE } from '../documents';
import { recordOfDay, recordsOf } from '../records';

const { primary } = RoleColors.Admin;
const VIOLET = Tones.violet.icon;

type Amount = string | number | null | undefined;

/** A rate as a percentage. Some servers send 0.85 for it, and others 85. */
function rateText(rate: Amount) {
  // Only a number above 1 is taken for a percentage as it stands: 85 stays 85, while 0.85 becomes
  // 85 and 1 becomes 100. A missing rate counts as 0.
  const number = Number(rate ?? 0);
  return wholePercent(number > 1 ? number : number * 100);
}

/**
 * Missing counts become 0, and counts sent as text become numbers. The request goes along so that
 * figure can take its state into account.
 */
const count = (asked: Asked, value: Amount) => figure(asked, Number(value ?? 0));

/** Today's attendance of students and teachers in figures. */
export function AttendanceAnalyticsScreen() {
  const date = useToday();
  const { userDetails } = useAuth();
  const admin = normalizeRoleValue(userDetails?.role) === 'Admin';
  // The rates and the day check are taken out, and what is left in summary is the request itself,
  // with the loading state and refetch used below.
  const { summary: rates, isOfToday, ...summary } = useSchoolSummary();
  // Null for class, section and group sets no filter, so the counts are not narrowed to one of
  // them. The network-only policy asks the server on opening instead of answering from the cache.
  const students = useAsk({
    query: GET_DAYWISE_ATTENDANCE_ANALYTICS,
    variables: { date, classId: null, sectionId: null, groupId: null },
    fetchPolicy: 'network-only',
  });
  // This query and the next exclude each other through skip, so at most one of them is sent.
  const allTeachers = useAsk({
    query: GET_ADMIN_TEACHER_ATTENDANCE,
    variables: { date },
    skip: !admin,
    fetchPolicy: 'network-only',
  });
  // Waits for the user's details as well: until they are there, admin is false for everyone, and
  // an administrator would send the wrong query. It reads one page of up to 100 teachers, and the
  // counts below are made from that page.
  const firstTeachers = useAsk({
    query: GET_PAGINATED_TEACHER_ATTENDANCE,
    variables: { date, page: 1, limit: 100, search: '' },
    skip: admin || !userDetails,
    fetchPolicy: 'network-only',
  });
  const teachers = admin ? allTeachers : firstTeachers;

  /** The percentage of people who are present, from the counts if there are any: a dashboard's rate of 0.7 may mean 70 % or 0.7 %. */
  function rate({ data, loading }: Asked, present: number, total: number, value: Amount) {
    // With 17 present of 20 this gives 85 percent, whatever the summary says. A total of 0 falls
    // through, which also avoids a division by zero.
    if (total) return wholePercent((100 * present) / total);
    // While the counts may still come, dots are shown, so that the summary's rate does not appear
    // first and then change.
    if (loading && !data) return '…';
    // A summary of another day is not used, because its rate would be read as today's.
    if (isOfToday) return rateText(value);
    return summary.loading ? '…' : '—';
  }
  const stats = students.data?.getDaywiseAttendanceAnalytics.stats;
  const rows =
    allTeachers.data?.getAllTeacherAttendance ?? firstTeachers.data?.getAllTeacherAttendanceForPrincipal ?? [];
  // One entry for each teacher, undefined if there is no record, so the length is the number of
  // teachers. The record of the date is preferred, and the first of the teacher's records stands
  // in for it. The skipped query has no data, so the rows come from the one that ran.
  const words = rows.map(({ attendance }) => (recordOfDay(attendance, date) ?? recordsOf(attendance)[0])?.status);
  const present = words.filter((word) => word === 'present').length;
  // Whatever is neither present nor absent ends up under "Unmarked", as that figure is the
  // remainder: 20 teachers with 15 present and 3 absent leave 2.
  const absent = words.filter((word) => word === 'absent').length;

  // Drives both the spinner and the reload. It holds the chosen teacher request and not both,
  // since a refetch would send the query that was skipped for this role.
  const asked = [summary, students, teachers];
  return (
    <Page
      header={<ModuleHeader kicker="Attendance Module" title="Analytics" />}
      reload={() => Promise.all(asked.map(({ refetch }) => refetch()))}
    >
      <Card style={{ alignSelf: 'flex-start', padding: Spacing.md }}>
        <Line gap="md">
          <CalendarDays size={18} color={primary} />
          <Words strong>{date}</Words>
          {asked.some(({ loading }) => loading) ? (
            <ActivityIndicator aria-label="Loading" size="small" color={primary} />
          ) : null}
        </Line>
      </Card>
      <StatRow>
        <MetricCard
          label="Students Today"
          value={rate(
            students,
            Number(stats?.totalPresent ?? 0),
            Number(stats?.totalStudents ?? 0),
            rates?.todayStudentAttendanceRate,
          )}
          sub="Dashboard rate"
          tone={primary}
        />
        <MetricCard
          label="Teachers Today"
          value={rate(teachers, present, words.length, rates?.todayTeacherAttendanceRate)}
          sub="Dashboard rate"
          tone={VIOLET}
        />
      </StatRow>
      <Outdated asked={summary} text="Unable to load the rates." />
      <SectionCard
        icon={GraduationCap}
        color={primary}
        title="Student Attendance"
        asked={students}
        items={[
          ['Total', count(students, stats?.totalStudents), '#111827'],
          ['Present', count(students, stats?.totalPresent), presence.present],
          ['Absent', count(students, stats?.totalAbsent), presence.absent],
          ['Late', count(students, stats?.totalLate), presence.late],
          ['Unmarked', count(students, stats?.totalUnmarked), presence.unmarked],
        ]}
        actionLabel="Open Student Attendance"
        onAction={() => openRoute('/(principalScreen)/studentAttendance')}
      />
      <SectionCard
        icon={UserCheck}
        color={VIOLET}
        title="Teacher Attendance"
        asked={teachers}
        items={[
          ['Total', count(teachers, words.length), '#111827'],
          ['Present', count(teachers, present), presence.present],
          ['Absent', count(teachers, absent), presence.absent],
          ['Unmarked', count(teachers, words.length - present - absent), presence.unmarked],
        ]}
        actionLabel="Open Teacher Attendance"
        onAction={() => openRoute('/(principalScreen)/teacherAttendance')}
      />
    </Page>
  );
}

type MetricCardProps = { label: string; value: string; sub: string; tone: string };

/**
 * Passes everything on unchanged except the tone, which becomes the border colour of the card.
 */
export const MetricCard = ({ tone, ...rest }: MetricCardProps) => <HomeStatCard {...rest} border={tone} />;

type SectionCardProps = {
  icon: Icon;
  color: string;
  title: string;
  /**
   * The request behind the items; if it failed, the figures are left out.
   */
  asked: Asked;
  items: Figure[];
  actionLabel: string;
  onAction: () => void;
};

/**
 * After a failure the figures give way to the message, as zeros would look like real counts. The
 * button stays, so the full screen can still be reached.
 */
export const SectionCard = ({ icon, color, title, asked, items, actionLabel, onAction }: SectionCardProps) => (
  <Card style={{ gap: Spacing.md, padding: Spacing.md }}>
    <IconTitle heading icon={icon} tone={[tint(color, '1F'), color]} size={40} title={title} />
    <Outdated asked={asked} text="Unable to load analytics." />
    {asked.failed ? null : <Figures style={{ gap: 2 }} items={items} />}
    <Button label={actionLabel} onPress={onAction} />
  </Card>
);
