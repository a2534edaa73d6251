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
import type { Asked } from '@/shell/home/sections';
import { openRoute } from '@/shell/openRoute';
import { IconSquare } from '@/shell/settings/rows';
import { Button, type Icon } from '@/ui/Button';
import { useAsk } from '@/ui/data';
import { wholePercent } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing, tint } from '@/ui/tokens';
import { GET_ADMIN_TEACHER_ATTENDANCE } from '../documents';
import { Figures } from '../Figures';
import { recordOfDay, recordsOf } from '../records';
import { ModuleHeader } from './ModuleHeader';

const { primary } = RoleColors.Admin;
const VIOLET = '#7C3AED';

type Amount = string | number | null | undefined;

/** Some servers send a share of one, others a percentage. */
function rateText(rate: Amount) {
  const number = Number(rate ?? 0);
  return wholePercent(number > 1 ? number : number * 100);
}

/** Today's students and teachers in figures. */
export function AttendanceAnalyticsScreen() {
  const date = useToday();
  const admin = ['admin', 'administrator'].includes(useAuth().userDetails?.role?.toLowerCase() ?? '');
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
    skip: admin,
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
          <HomeStatCard
            label="Students Today"
            value={rate(rates?.todayStudentAttendanceRate)}
            sub="Dashboard rate"
            border={primary}
          />
          <HomeStatCard
            label="Teachers Today"
            value={rate(rates?.todayTeacherAttendanceRate)}
            sub="Dashboard rate"
            border={VIOLET}
          />
        </StatRow>
        <SectionCard
          icon={GraduationCap}
          color={primary}
          title="Student Attendance"
          asked={students}
          items={[
            ['Total', stats?.totalStudents, '#111827'],
            ['Present', stats?.totalPresent, '#16A34A'],
            ['Absent', stats?.totalAbsent, '#DC2626'],
            ['Late', stats?.totalLate, '#F59E0B'],
            ['Unmarked', stats?.totalUnmarked, '#6B7280'],
          ]}
          route="/(principalScreen)/studentAttendance"
        />
        <SectionCard
          icon={UserCheck}
          color={VIOLET}
          title="Teacher Attendance"
          asked={teachers}
          items={[
            ['Total', words.length, '#111827'],
            ['Present', present, '#16A34A'],
            ['Absent', absent, '#DC2626'],
            ['Unmarked', words.length - present - absent, '#6B7280'],
          ]}
          route="/(principalScreen)/teacherAttendance"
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

type SectionCardProps = {
  icon: Icon;
  color: string;
  title: string;
  asked: Pick<Asked, 'data' | 'loading'>;
  items: (readonly [label: string, value: Amount, color: string])[];
  /** Where the figures come from. */
  route: string;
};

export const SectionCard = ({ icon, color, title, asked, items, route }: SectionCardProps) => (
  <View style={card}>
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
      <IconSquare icon={icon} tone={[tint(color, '1F'), color]} size={40} />
      <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
        {title}
      </Text>
    </View>
    {asked.data || asked.loading ? (
      <Figures
        style={{ gap: Spacing.xs }}
        items={items.map(([label, value, ink]) => [label, asked.data ? (value ?? 0) : '…', ink])}
      />
    ) : (
      <Text style={{ fontSize: FontSize.base, color: '#DC2626' }}>Unable to load analytics.</Text>
    )}
    <Button label={`Open ${title}`} color={primary} onPress={() => openRoute(route)} />
  </View>
);
