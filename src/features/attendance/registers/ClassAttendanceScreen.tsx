/*
 * Shows a teacher's class periods for a chosen day and opens the register of one of them. Both
 * views are the same screen: pressing a card opens the route again with the period packed into a
 * parameter, and `Periods` picks the register or the list by looking at that parameter. The
 * parameter also carries the day of the register and the day on which it was opened, so that a
 * register does not outlive its school day.
 */
import Clock from 'lucide-react-native/icons/clock';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { View } from 'react-native';
import { GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY } from '@/api/teacher';
import { DayButton } from '@/calendar/DayButton';
import { englishDay } from '@/calendar/written';
import { openRoute } from '@/common/openRoute';
import { periodId } from '@/common/PeriodCard';
import { useToday } from '@/core/clock';
import { useDay } from '@/core/day';
import { recordParam, useRecordParam } from '@/core/recordParam';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { RefreshedAbove } from '@/platform/RefreshControl';
import { IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { ScreenColors } from '@/ui/palette';
import { joinParts } from '@/ui/text';
import { Colors, Deep, Radius, RoleColors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { REGISTER } from '../colors';
import { PeriodRegister } from './PeriodRegister';
import { type ClassPeriod, classLine } from './periods';
import { StateBadge } from './StateBadge';

/**
 * The route that is opened with a `period` parameter to show a register.
 */
const LIST = '/(teacherScreen)/classAttendance';

/**
 * `day` is the day that the marks belong to, and `openedOn` is the day on which the teacher
 * pressed the card. They differ when an earlier day was chosen in the list.
 */
type OpenedPeriod = ClassPeriod & { day: string; openedOn: string };

/** The list of a teacher's class periods, or the register of the period that was opened. */
export const ClassAttendanceScreen = () => (
  <ScreenColors value={REGISTER}>
    <Periods />
  </ScreenColors>
);

function Periods() {
  // This has to follow the clock while the screen stands open, since the comparison below is what
  // closes a register at midnight.
  const today = useToday();
  // Without the parameter there is no `openedOn` either, so the list is shown. The comparison uses
  // `openedOn` and not `day`: a register for June 1 that is opened on June 2 has to open, and
  // stays until June 2 is over.
  const period = useRecordParam<OpenedPeriod>('period');
  // A register that was left open overnight closes. Otherwise it would store the next morning's marks for the day before.
  if (period?.openedOn === today) return <PeriodRegister day={period.day} period={period} />;
  return (
    <RefreshedAbove value>
      <PeriodList today={today} />
    </RefreshedAbove>
  );
}

function PeriodList({ today }: { today: string }) {
  const [day, setDay] = useDay();
  // The day is part of the variables, so choosing another one asks for the periods of that day.
  const asked = useAsk({ query: GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY, variables: { date: day } });
  const { data, refetch } = asked;
  // This is empty while the answer is on its way and after a failure too. The list therefore gets
  // `asked` as well as the periods, to tell these cases from a day without classes.
  const periods = data?.getMyClassPeriodAttendanceToday.periods ?? [];
  /** Opens a register on a page of its own, so that "Back" leads to this list. */
  const open = (period: ClassPeriod) =>
    openRoute(LIST, { period: recordParam({ ...period, day, openedOn: today } satisfies OpenedPeriod) });
  // The line with the count and the refresh button appears only when there are periods. On a day
  // without any, the empty state offers the same `refetch`. The header with the day stands apart
  // from both, so another day can be chosen in either case.
  return (
    <GrowingList
      list={unpaged(asked, periods)}
      id={periodId}
      row={(period) => <ClassPeriodCard period={period} onPress={() => open(period)} />}
      header={
        <DayButton
          day={day}
          onDay={setDay}
          title="Select Date"
          english="full"
          action="Change"
          style={{ margin: Spacing.md, marginBottom: 0 }}
        />
      }
      top={
        periods.length ? (
          // The refresh button is higher than its icon, so this line needs no further space below.
          <Line apart style={{ marginBottom: -Spacing.md }}>
            <Words strong quiet>
              {periods.length} period{periods.length === 1 ? '' : 's'}
            </Words>
            <IconButton label="Refresh periods" icon={RefreshCw} color={Deep.green} size={20} onPress={refetch} />
          </Line>
        ) : undefined
      }
      waiting="Loading your periods…"
      failure={{ title: 'Failed to Load' }}
      empty={{
        icon: Clock,
        title: 'No Classes Today',
        text: `No class periods are assigned to you for\n${englishDay(day, 'full')}.`,
        onRetry: refetch,
      }}
    />
  );
}

/**
 * One period in the list. The line with the counts appears once the period has a session, and a
 * count that is missing reads as 0, such as "1 P · 0 A · 0 L · 1 students". An exchange is shown
 * as soon as it has a status, for example "Proxy approved → hari". An empty subject name is
 * replaced by "Subject", just like a missing one.
 */
function ClassPeriodCard({ period, onPress }: { period: ClassPeriod; onPress: () => void }) {
  const { startTime, endTime, subjectName, periodName, currentState, session, exchange } = period;
  // The colour of the strip and the border depends on whether there is a session, while the badge
  // goes by `currentState`.
  const strip = session ? '#15803D' : RoleColors.Management.primary;
  return (
    <Card
      onPress={onPress}
      style={{
        flexDirection: 'row',
        gap: 0,
        padding: 0,
        overflow: 'hidden',
        borderWidth: 1,
        borderColor: strip,
        borderRadius: Radius.md,
      }}
    >
      <View style={{ minWidth: 76, justifyContent: 'center', padding: Spacing.sm, backgroundColor: strip }}>
        {[startTime, endTime].map((time, index) => (
          <Words key={String(index)} size="sm" bold centred color={Colors.textOnPrimary}>
            {time}
          </Words>
        ))}
      </View>
      <View style={{ flex: 1, minWidth: 0, gap: Spacing.xs, padding: Spacing.md }}>
        <Line top apart wrap>
          <Words size="md" bold>
            {subjectName || 'Subject'}
          </Words>
          <StateBadge state={currentState} />
        </Line>
        <Words quiet>{joinParts([classLine(period), periodName], '  ·  ')}</Words>
        {session ? (
          <Words quiet>
            {joinParts(
              [
                `${session.presentCount ?? 0} P`,
                `${session.absentCount ?? 0} A`,
                `${session.lateCount ?? 0} L`,
                `${session.totalStudents ?? 0} students`,
              ],
              ' · ',
            )}
          </Words>
        ) : null}
        {session?.topic ? (
          <Words quiet lines={1}>
            Topic: {session.topic}
          </Words>
        ) : null}
        {exchange?.status ? (
          <Pill
            text={`Proxy ${joinParts([exchange.status, exchange.toTeacherName], ' → ')}`}
            colors={[Tones.violet.bg, Deep.violet]}
            style={{ alignSelf: 'flex-start' }}
          />
        ) : null}
      </View>
    </Card>
  );
}
