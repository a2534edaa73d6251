/*
 * Lists the class periods between two chosen days, with totals above and a count of taught periods
 * for each teacher below. The two days are the only state of the screen, and they go into the
 * variables of one request from which everything else is drawn. While it loads, the rows are held
 * back, so that periods of the former range do not stand under the new dates. The list's empty
 * slot then tells whether it is loading, has failed or found nothing.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_CLASS_PERIOD_ATTENDANCE_LEDGER } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { PeriodCard } from '@/common/PeriodCard';
import { useDay } from '@/core/day';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { explain, figure, Outdated, useAsk } from '@/data/ask';
import { IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { FailureCard } from '@/ui/ErrorScreen';
import { List } from '@/ui/List';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { joinParts } from '@/ui/text';
import { Colors, Deep, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const RED = Tones.red.ink;

/** The class periods from one day to another: whether each was taught, by whom, and how many students were present. */
export function ClassAttendanceLedgerScreen() {
  // Start and end are separate states, each with its own button, so changing one leaves the other
  // as it is.
  const [startDate, setStartDate] = useDay();
  const [endDate, setEndDate] = useDay();
  // At most 100 records are asked for, while the totals may count more periods. With 240 scheduled
  // and 100 records received, a line above the list says "The first 100 of 240".
  const asked = useAsk({
    query: GET_CLASS_PERIOD_ATTENDANCE_LEDGER,
    variables: { filters: { startDate, endDate, limit: 100 } },
  });
  // In the empty slot failed is looked at before loading, so the error with its retry wins over
  // the placeholder. The four totals appear during a first load as well, but not after a failure
  // that left no data.
  const { data, error, failed, loading, refetch } = asked;
  const ledger = data?.getClassPeriodAttendanceLedger;
  const totals = ledger?.totals;
  // Turns missing totals into 0 and totals sent as text into numbers, and hands over the request
  // so that figure knows its state.
  const sum = (count: number | string | null | undefined) => figure(asked, Number(count ?? 0));
  // An empty list here leaves out the whole card at the end, including its heading.
  const taught = totals?.teacherWiseTaughtCount ?? [];
  return (
    <List
      header={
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
      }
      rows={(!loading && ledger?.records) || []}
      id={(_, at) => String(at)}
      row={(period) => <LedgerPeriod period={period} />}
      top={
        <>
          <View style={{ flexDirection: 'row', gap: Spacing.md }}>
            <DayButton day={startDate} onDay={setStartDate} title="Select Start Date" label="Start" {...half} />
            <DayButton day={endDate} onDay={setEndDate} title="Select End Date" label="End" {...half} />
          </View>
          {totals || (loading && !data) ? (
            <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.md }}>
              <Stat label="Scheduled" value={sum(totals?.scheduledPeriods)} />
              <Stat label="Completed" value={sum(totals?.completedPeriods)} />
              <Stat label="Missed" value={sum(totals?.missedPeriods)} />
              <Stat label="Exchanged" value={sum(totals?.exchangedPeriods)} />
            </View>
          ) : null}
          {ledger?.records && Number(totals?.scheduledPeriods) > ledger.records.length ? (
            <Words quiet>{`The first ${ledger.records.length} of ${totals?.scheduledPeriods}`}</Words>
          ) : null}
          {ledger ? <Outdated asked={asked} /> : null}
        </>
      }
      empty={
        failed ? (
          <FailureCard text={explain(error)} onRetry={refetch} />
        ) : loading ? (
          <Placeholder color={RED} />
        ) : (
          <Placeholder icon={CalendarDays} text="No class attendance records found." />
        )
      }
      end={
        taught.length ? (
          <Card style={{ gap: 0 }}>
            <Words heading size="md" bold>
              Teacher-wise taught count
            </Words>
            {taught.map(({ teacherId, teacherName, taughtCount }, index) => (
              <Line
                key={teacherId}
                apart
                gap="md"
                style={{ paddingVertical: Spacing.sm, borderTopWidth: index ? 1 : 0, borderColor: Colors.border }}
              >
                <Words>{teacherName || teacherId}</Words>
                <Words bold color={RED}>
                  {taughtCount ?? 0}
                </Words>
              </Line>
            ))}
          </Card>
        ) : null
      }
    />
  );
}

/**
 * Shared by both day buttons, which split the row equally. It may stand below the component
 * because it is read only when the screen renders, after the module has been evaluated.
 */
const half = { color: RED, style: { flex: 1 } };

/**
 * A basis of 40% lets two cards fit in a row but not three, and growing fills the rest, so the
 * four totals stand two by two. A text as value is shown as it is; a missing or empty one becomes
 * 0.
 */
export const Stat = ({ label, value }: { label: string; value?: string | number | null }) => (
  <Card accessible style={{ gap: Spacing.xs, flexGrow: 1, flexBasis: '40%' }}>
    <Words size="2xl" bold color={RED}>
      {value || 0}
    </Words>
    <Words size="sm" quiet>
      {label}
    </Words>
  </Card>
);

/**
 * Taken from the result of the query, so a change to the queried fields shows up here as a type
 * error.
 */
type Ledger = NonNullable<ResultOf<typeof GET_CLASS_PERIOD_ATTENDANCE_LEDGER>['getClassPeriodAttendanceLedger']>;

function LedgerPeriod({ period }: { period: NonNullable<Ledger['records']>[number] }) {
  // Session and exchange can be missing, and then their parts of the card are left out. Within a
  // session a missing count is shown as 0. The times are added to the date only if there is a
  // start time, and a missing teacher's name becomes a dash.
  const { session, exchange, startTime, endTime } = period;
  return (
    <PeriodCard
      icon={CalendarDays}
      color={RED}
      subject={period.subjectName}
      badge={period.currentState ? <RedPill text={period.currentState} /> : null}
      lines={[
        joinParts([period.className, period.sectionName], ' - '),
        joinParts([formatKathmanduDateKey(period.date), startTime && joinParts([startTime, endTime], ' - ')], ' | '),
        `Scheduled: ${period.scheduledTeacherName || '-'}`,
        `Taught by: ${period.actualTeacherName || '-'}`,
      ]}
    >
      {exchange?.status ? (
        <Words bold color={Deep.violet}>
          Exchange: {exchange.status}
        </Words>
      ) : null}
      {session ? (
        <Line wrap style={{ paddingTop: Spacing.xs }}>
          <RedPill text={`P ${session.presentCount ?? 0}`} />
          <RedPill text={`A ${session.absentCount ?? 0}`} />
          <RedPill text={`L ${session.lateCount ?? 0}`} />
          <RedPill text={`Total ${session.totalStudents ?? 0}`} />
        </Line>
      ) : null}
      {session?.topic ? <Words quiet>Topic: {session.topic}</Words> : null}
    </PeriodCard>
  );
}

/**
 * Used for the state of a period and for the counts of its session, so both look alike.
 */
const RedPill = ({ text }: { text: string }) => <Pill text={text} colors={['#FEE2E2', RED]} />;
