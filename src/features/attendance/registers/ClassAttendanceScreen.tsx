import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Clock from 'lucide-react-native/icons/clock';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useState } from 'react';
import { FlatList, Pressable, Text, View } from 'react-native';
import { GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY } from '@/api/teacher';
import { DayButton, englishDay } from '@/calendar/DayButton';
import { useToday } from '@/core/clock';
import { RefreshControl } from '@/platform/RefreshControl';
import { IconButton } from '@/ui/Button';
import { explain, useAsk } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { PeriodRegister } from './PeriodRegister';
import { type ClassPeriod, classLine, periodKey } from './periods';
import { badge, StateBadge } from './StateBadge';

const ACCENT = RoleColors.Teacher.primary;
const idOf = (period: ClassPeriod) => Object.values(periodKey('', period)).join(' ');

/** The class periods of a teacher on one day, and the register of the one that is open. */
export function ClassAttendanceScreen() {
  const today = useToday();
  // A choice ends with the day on which it was made: what was left open must not take the next morning's marks.
  const [chosen, choose] = useState({ on: today, day: today });
  const day = chosen.on === today ? chosen.day : today;
  const [opened, open] = useState<{ on: string; period: ClassPeriod }>();
  const { data, error, loading, refetch } = useAsk({
    query: GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY,
    variables: { date: day },
  });

  if (opened?.on === day)
    return <PeriodRegister key={idOf(opened.period)} day={day} period={opened.period} onBack={() => open(undefined)} />;

  const periods = data?.getMyClassPeriodAttendanceToday?.periods ?? [];
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <DayButton
        day={day}
        onDay={(next) => choose({ on: today, day: next })}
        title="Select Date"
        english="full"
        action="Change"
        color={ACCENT}
        style={{ margin: Spacing.md, marginBottom: 0 }}
      />
      {periods.length ? (
        <FlatList
          data={periods}
          keyExtractor={idOf}
          renderItem={({ item }) => <PeriodCard period={item} onPress={() => open({ on: day, period: item })} />}
          ListHeaderComponent={
            <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
              <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>
                {periods.length} period{periods.length === 1 ? '' : 's'}
              </Text>
              <IconButton label="Refresh periods" icon={RefreshCw} color={ACCENT} size={20} onPress={refetch} />
            </View>
          }
          refreshControl={
            <RefreshControl
              refreshing={loading}
              onRefresh={() => void refetch()}
              tintColor={ACCENT}
              colors={[ACCENT]}
            />
          }
          contentContainerStyle={{ gap: Spacing.md, padding: Spacing.md }}
        />
      ) : loading ? (
        <Placeholder color={ACCENT} text="Loading your periods…" />
      ) : error ? (
        <Placeholder icon={CircleAlert} color={ACCENT} title="Failed to Load" text={explain(error)} onRetry={refetch} />
      ) : (
        <Placeholder
          icon={Clock}
          color={ACCENT}
          title="No Classes Today"
          text={`No class periods are assigned to you for\n${englishDay(day, 'full')}.`}
          onRetry={refetch}
          retry="Refresh"
        />
      )}
    </View>
  );
}

function PeriodCard({ period, onPress }: { period: ClassPeriod; onPress: () => void }) {
  const { startTime, endTime, subjectName, periodName, currentState, session, exchange } = period;
  const strip = session ? '#16A34A' : '#0D9488';
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => ({
        ...Shadow.sm,
        flexDirection: 'row',
        overflow: 'hidden',
        borderWidth: 1,
        borderColor: strip,
        borderRadius: Radius.md,
        backgroundColor: Colors.surface,
        opacity: pressed ? 0.7 : 1,
      })}
    >
      <View style={{ minWidth: 76, justifyContent: 'center', padding: Spacing.sm, backgroundColor: strip }}>
        {[startTime, endTime].map((time, index) => (
          <Text
            key={String(index)}
            style={{ textAlign: 'center', fontSize: FontSize.sm, fontWeight: FontWeight.bold, color: '#FFFFFF' }}
          >
            {time}
          </Text>
        ))}
      </View>
      <View style={{ flex: 1, gap: Spacing.xs, padding: Spacing.md }}>
        <View style={{ flexDirection: 'row', alignItems: 'flex-start', gap: Spacing.sm }}>
          <Text style={{ flex: 1, fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
            {subjectName || 'Subject'}
          </Text>
          <StateBadge state={currentState} />
        </View>
        <Text style={line}>{joinParts([classLine(period), periodName], '  ·  ')}</Text>
        {session ? (
          <Text style={line}>
            {joinParts(
              [
                `${session.presentCount ?? 0} P`,
                `${session.absentCount ?? 0} A`,
                `${session.lateCount ?? 0} L`,
                `${session.totalStudents ?? 0} students`,
              ],
              ' · ',
            )}
          </Text>
        ) : null}
        {session?.topic ? (
          <Text numberOfLines={1} style={line}>
            Topic: {session.topic}
          </Text>
        ) : null}
        {exchange?.status ? (
          <Text style={{ ...badge, alignSelf: 'flex-start', color: '#6D28D9', backgroundColor: '#EDE9FE' }}>
            Proxy {exchange.status}
            {exchange.toTeacherName ? ` → ${exchange.toTeacherName}` : ''}
          </Text>
        ) : null}
      </View>
    </Pressable>
  );
}

const line = { fontSize: FontSize.base, color: Colors.textSecondary } as const;
