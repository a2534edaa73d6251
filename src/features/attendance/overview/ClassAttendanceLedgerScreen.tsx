import { FlashList } from '@shopify/flash-list';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useState } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_CLASS_PERIOD_ATTENDANCE_LEDGER } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { useToday } from '@/core/clock';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { IconButton } from '@/ui/Button';
import { explain, useAsk } from '@/ui/data';
import { Pill } from '@/ui/Pill';
import { joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { PrincipalHeader } from '../PrincipalHeader';

const RED = '#991B1B';
const card = {
  ...Shadow.sm,
  gap: Spacing.xs,
  padding: Spacing.base,
  borderRadius: Radius.lg,
  backgroundColor: Colors.surface,
} as const;

/** Which class periods of some days were taught, by whom, and who was there. */
export function ClassAttendanceLedgerScreen() {
  const today = useToday();
  const [startDate, setStartDate] = useState(today);
  const [endDate, setEndDate] = useState(today);
  const { data, error, loading, refetch } = useAsk({
    query: GET_CLASS_PERIOD_ATTENDANCE_LEDGER,
    variables: { filters: { startDate, endDate, limit: 100 } },
  });
  const ledger = data?.getClassPeriodAttendanceLedger;
  const totals = ledger?.totals;
  const taught = totals?.teacherWiseTaughtCount ?? [];
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <PrincipalHeader
        title="Class Attendance Ledger"
        rightAction={
          <IconButton
            label="Refresh"
            icon={RefreshCw}
            size={18}
            color={Colors.textOnPrimary}
            onPress={refetch}
            style={{ minWidth: 32, minHeight: 32, borderRadius: 16, backgroundColor: 'rgba(255, 255, 255, 0.2)' }}
          />
        }
      />
      <FlashList
        data={loading ? [] : ledger?.records}
        keyExtractor={(_, index) => String(index)}
        contentContainerStyle={{ padding: Spacing.md }}
        ItemSeparatorComponent={Gap}
        renderItem={({ item }) => <PeriodCard period={item} />}
        ListHeaderComponent={
          <View style={{ gap: Spacing.md, paddingBottom: Spacing.md }}>
            <View style={{ flexDirection: 'row', gap: Spacing.md }}>
              <DayButton day={startDate} onDay={setStartDate} title="Select Start Date" label="Start" {...half} />
              <DayButton day={endDate} onDay={setEndDate} title="Select End Date" label="End" {...half} />
            </View>
            {totals ? (
              <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.md }}>
                <Stat label="Scheduled" value={totals.scheduledPeriods} />
                <Stat label="Completed" value={totals.completedPeriods} />
                <Stat label="Missed" value={totals.missedPeriods} />
                <Stat label="Exchanged" value={totals.exchangedPeriods} />
              </View>
            ) : null}
            {error && !loading ? (
              <Text
                role="alert"
                style={{ textAlign: 'center', fontSize: FontSize.base, fontWeight: FontWeight.bold, color: RED }}
              >
                {explain(error)}
              </Text>
            ) : null}
          </View>
        }
        ListEmptyComponent={
          <View role="status" style={{ padding: Spacing.xl }}>
            {loading ? (
              <ActivityIndicator aria-label="Loading" size="large" color={RED} />
            ) : error ? null : (
              <Text style={{ textAlign: 'center', fontSize: FontSize.base, color: Colors.textSecondary }}>
                No class attendance records found.
              </Text>
            )}
          </View>
        }
        ListFooterComponent={
          taught.length ? (
            <View style={{ ...card, marginTop: Spacing.md }}>
              <Text role="heading" style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
                Teacher-wise taught count
              </Text>
              {taught.map(({ teacherId, teacherName, taughtCount }, index) => (
                <View
                  key={teacherId}
                  style={{
                    flexDirection: 'row',
                    gap: Spacing.md,
                    paddingVertical: Spacing.sm,
                    borderTopWidth: index ? 1 : 0,
                    borderColor: Colors.border,
                  }}
                >
                  <Text style={{ flex: 1, fontSize: FontSize.base, color: Colors.text }}>
                    {teacherName || teacherId}
                  </Text>
                  <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: RED }}>
                    {taughtCount ?? 0}
                  </Text>
                </View>
              ))}
            </View>
          ) : null
        }
      />
    </View>
  );
}

const half = { color: RED, style: { flex: 1 } };
const Gap = () => <View style={{ height: Spacing.md }} />;

export const Stat = ({ label, value }: { label: string; value?: string | number | null }) => (
  <View accessible style={{ ...card, flexGrow: 1, flexBasis: '40%' }}>
    <Text style={{ fontSize: FontSize['2xl'], fontWeight: FontWeight.bold, color: RED }}>{value || 0}</Text>
    <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{label}</Text>
  </View>
);

type Ledger = NonNullable<ResultOf<typeof GET_CLASS_PERIOD_ATTENDANCE_LEDGER>['getClassPeriodAttendanceLedger']>;

function PeriodCard({ period }: { period: NonNullable<Ledger['records']>[number] }) {
  const { session, exchange, startTime, endTime } = period;
  const line = { fontSize: FontSize.base, color: Colors.textSecondary };
  return (
    <View style={card}>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
        <CalendarDays size={18} color={RED} />
        <Text style={{ flex: 1, fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
          {period.subjectName || 'Subject'}
        </Text>
        {period.currentState ? <Chip text={period.currentState} /> : null}
      </View>
      <Text style={line}>{joinParts([period.className, period.sectionName], ' - ')}</Text>
      <Text style={line}>
        {joinParts([formatKathmanduDateKey(period.date), startTime && joinParts([startTime, endTime], ' - ')], ' | ')}
      </Text>
      <Text style={line}>Scheduled: {period.scheduledTeacherName || '-'}</Text>
      <Text style={line}>Taught by: {period.actualTeacherName || '-'}</Text>
      {exchange?.status ? (
        <Text style={{ ...line, fontWeight: FontWeight.bold, color: '#6D28D9' }}>Exchange: {exchange.status}</Text>
      ) : null}
      {session ? (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm, paddingTop: Spacing.xs }}>
          <Chip text={`P ${session.presentCount ?? 0}`} />
          <Chip text={`A ${session.absentCount ?? 0}`} />
          <Chip text={`L ${session.lateCount ?? 0}`} />
          <Chip text={`Total ${session.totalStudents ?? 0}`} />
        </View>
      ) : null}
      {session?.topic ? <Text style={line}>Topic: {session.topic}</Text> : null}
    </View>
  );
}

const Chip = ({ text }: { text: string }) => <Pill text={text} colors={['#FEE2E2', RED]} />;
