import { ActivityIndicator, Text, View } from 'react-native';
import type { VariablesOf } from '@/api/graphql';
import { GET_DAYWISE_ATTENDANCE_ANALYTICS } from '@/api/principal';
import { nepaliDay } from '@/calendar/DayButton';
import { useAsk } from '@/ui/data';
import { Figures } from '@/ui/Figures';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';

/** How many students are there, of the whole school or of what the filters name. */
export function DayCounts(variables: VariablesOf<typeof GET_DAYWISE_ATTENDANCE_ANALYTICS>) {
  const { data, error, loading } = useAsk({ query: GET_DAYWISE_ATTENDANCE_ANALYTICS, variables });
  const stats = data?.getDaywiseAttendanceAnalytics?.stats;
  const count = (value: string | number | null | undefined) => (data ? (value ?? 0) : '…');
  return (
    <View
      style={{
        ...Shadow.sm,
        gap: Spacing.md,
        padding: Spacing.md,
        borderRadius: Radius.lg,
        backgroundColor: Colors.surface,
      }}
    >
      <View style={{ flexDirection: 'row', alignItems: 'center' }}>
        <View style={{ flex: 1 }}>
          <Text role="heading" style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
            Today's Attendance
          </Text>
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{nepaliDay(variables.date)}</Text>
        </View>
        {loading ? <ActivityIndicator size="small" color={RoleColors.Principal.primary} /> : null}
      </View>
      {error && !data ? (
        <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>Unable to load analytics.</Text>
      ) : (
        <Figures
          style={{ gap: Spacing.xs }}
          items={[
            ['Total', count(stats?.totalStudents)],
            ['Present', count(stats?.totalPresent), '#16A34A'],
            ['Absent', count(stats?.totalAbsent), '#DC2626'],
            ['Late', count(stats?.totalLate), '#F59E0B'],
            ['Remaining', count(stats?.totalUnmarked), '#6B7280'],
          ]}
        />
      )}
    </View>
  );
}
