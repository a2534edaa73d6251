import CalendarDays from 'lucide-react-native/icons/calendar-days';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import UserCheck from 'lucide-react-native/icons/user-check';
import { ActivityIndicator, ScrollView, Text, View } from 'react-native';
import {
  GET_DAYWISE_ATTENDANCE_ANALYTICS,
  GET_PAGINATED_TEACHER_ATTENDANCE,
  GET_PRINCIPAL_DASHBOARD_SUMMARY,
} from '@/api/principal';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { RefreshControl } from '@/platform/RefreshControl';
import { HomeStatCard, StatRow } from '@/shell/home/HomeStatCard';
import { ModuleHeader } from '@/shell/ModuleHeader';
import { openRoute } from '@/shell/openRoute';
import { Button, type Icon } from '@/ui/Button';
import { type Asked, explain, useAsk } from '@/ui/data';
import { type Figure, Figures } from '@/ui/Figures';
import { IconSquare } from '@/ui/rows';
import { wholePercent } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing, tint } from '@/ui/tokens';
import { GET_ADMIN_TEACHER_ATTENDANCE } from '../documents';
import { recordOfDay, recordsOf } from '../records';

const { primary } = RoleColors.Admin;
const VIOLET = '#7C3AED';

type Amount = string | number | null | undefined;

/** Some servers send a share of one, others a percentage. */
function rateText(rate: Amount) {
  const number = Number(rate ?? 0);
  return wholePercent(number > 1 ? number : number * 100);
}

const failure = ({ data, error }: Asked) => (error && !data ? explain(error) : undefined);
const figure = ({ data }: Asked, value: Amount) => (data ? (value ?? 0) : '…');

/** Today's students and teachers in figures. */
export function AttendanceAnalyticsScreen() {
  const date = useToday();
  const { userDetails } = useAuth();
  const admin = ['admin', 'administrator'].includes(userDetails?.role?.toLowerCase() ?? '');
  const summary = useAsk({ query: GET_PRINCIPAL_DASHBOARD_SUMMARY });
  const students = useAsk({
    query: GET_DAYWISE_ATTENDANCE_ANALYTICS,
    variables: { date, classId: null, sectionId: null, groupId: null },
    fetchPolicy: 'network-only',
  });
  const allTeachers = useAsk({
    query: GET_ADMIN_TEACHER_ATTENDANCE,
    variables: { date },
    skip: !admin,
    fetchPolicy: 'network-only',
  });
  const firstTeachers = useAsk({
    query: GET_PAGINATED_TEACHER_ATTENDANCE,
    variables: { date, page: 1, limit: 100, search: '' },
    skip: admin || !userDetails,
    fetchPolicy: 'network-only',
  });
  const teachers = admin ? allTeachers : firstTeachers;

  const rates = summary.data?.getPrincipalDashboardSummary;
  const rate = (value: Amount) => (summary.data ? rateText(value) : summary.loading ? '…' : '—');
  const stats = students.data?.getDaywiseAttendanceAnalytics?.stats;
  const rows =
    allTeachers.data?.getAllTeacherAttendance ?? firstTeachers.data?.getAllTeacherAttendanceForPrincipal ?? [];
  const words = rows.map(({ attendance }) => (recordOfDay(attendance, date) ?? recordsOf(attendance)[0])?.status);
  const present = words.filter((word) => word === 'present').length;
  const absent = words.filter((word) => word === 'absent').length;

  const asked = [summary, students, teachers];
  const refreshing = asked.some(({ loading }) => loading);
  return (
    <View style={{ flex: 1 }}>
      <ModuleHeader kicker="Attendance Module" title="Analytics" />
      <ScrollView
        contentContainerStyle={{ gap: Spacing.base, padding: Spacing.base }}
        refreshControl={
          <RefreshControl
            refreshing={refreshing}
            onRefresh={() => asked.forEach(({ refetch }) => void refetch())}
            tintColor={primary}
            colors={[primary]}
          />
        }
      >
        <View style={{ ...card, flexDirection: 'row', alignSelf: 'flex-start', padding: Spacing.md }}>
          <CalendarDays size={18} color={primary} />
          <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: Colors.text }}>{date}</Text>
          {refreshing ? <ActivityIndicator aria-label="Loading" size="small" color={primary} /> : null}
        </View>
        <StatRow>
          <MetricCard
            label="Students Today"
            value={rate(rates?.todayStudentAttendanceRate)}
            sub="Dashboard rate"
            tone={primary}
          />
          <MetricCard
            label="Teachers Today"
            value={rate(rates?.todayTeacherAttendanceRate)}
            sub="Dashboard rate"
            tone={VIOLET}
          />
        </StatRow>
        <SectionCard
          icon={GraduationCap}
          color={primary}
          title="Student Attendance"
          error={failure(students)}
          items={[
            ['Total', figure(students, stats?.totalStudents), '#111827'],
            ['Present', figure(students, stats?.totalPresent), '#16A34A'],
            ['Absent', figure(students, stats?.totalAbsent), '#DC2626'],
            ['Late', figure(students, stats?.totalLate), '#F59E0B'],
            ['Unmarked', figure(students, stats?.totalUnmarked), '#6B7280'],
          ]}
          actionLabel="Open Student Attendance"
          onAction={() => openRoute('/(principalScreen)/studentAttendance')}
        />
        <SectionCard
          icon={UserCheck}
          color={VIOLET}
          title="Teacher Attendance"
          error={failure(teachers)}
          items={[
            ['Total', figure(teachers, words.length), '#111827'],
            ['Present', figure(teachers, present), '#16A34A'],
            ['Absent', figure(teachers, absent), '#DC2626'],
            ['Unmarked', figure(teachers, words.length - present - absent), '#6B7280'],
          ]}
          actionLabel="Open Teacher Attendance"
          onAction={() => openRoute('/(principalScreen)/teacherAttendance')}
        />
      </ScrollView>
    </View>
  );
}

const card = {
  ...Shadow.sm,
  gap: Spacing.md,
  padding: Spacing.md,
  borderRadius: Radius.lg,
  backgroundColor: Colors.surface,
};

type MetricCardProps = { label: string; value: string; sub: string; tone: string };

export const MetricCard = ({ tone, ...rest }: MetricCardProps) => <HomeStatCard {...rest} border={tone} />;

type SectionCardProps = {
  icon: Icon;
  color: string;
  title: string;
  error?: string;
  items: Figure[];
  actionLabel: string;
  onAction: () => void;
};

export const SectionCard = ({ icon, color, title, error, items, actionLabel, onAction }: SectionCardProps) => (
  <View style={card}>
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
      <IconSquare icon={icon} tone={[tint(color, '1F'), color]} size={40} />
      <Text role="heading" style={{ flex: 1, fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
        {title}
      </Text>
    </View>
    {error ? (
      <Text style={{ fontSize: FontSize.base, color: '#DC2626' }}>Unable to load analytics.</Text>
    ) : (
      <Figures style={{ gap: Spacing.xs }} items={items} />
    )}
    <Button label={actionLabel} color={primary} onPress={onAction} />
  </View>
);
