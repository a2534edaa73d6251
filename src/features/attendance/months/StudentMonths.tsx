import type { TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH_FOR_PARENTS, GET_STUDENT_ATTENDANCE_FOR_PARENTS } from '@/api/parent';
import { GET_STUDENT_ATTENDANCE, GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH } from '@/api/shared';
import { bsMonthLength } from '@/calendar/bs';
import type { BsMonth } from '@/calendar/months';
import { readInstant } from '@/calendar/NepaliDate';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useNow, useTooLong } from '@/core/clock';
import { explain, Outdated, useAsk, Waiting } from '@/data/ask';
import { ErrorScreen, FailureCard } from '@/ui/ErrorScreen';
import { IconWords, Spinner } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { Spacing } from '@/ui/tokens';
import { AttendancePieChart } from './AttendancePieChart';
import { DayCard, type PressedDay } from './DayCard';
import { AttendanceStatus } from './marks';
import { type AttendanceDateEntry, englishToNepali, MONTHS, NepaliCalendar } from './NepaliCalendar';

type Answer<Data> = { [root: string]: { data: Data | null } | null };
type DataOf<Result> = Result extends Answer<infer Data> ? Data : never;
type Overall = DataOf<ResultOf<typeof GET_STUDENT_ATTENDANCE>>;
type Month = DataOf<ResultOf<typeof GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH>>;
type Student = { studentId: string };

/** What is asked for the whole year and for one month; both answers have the same shape whoever asks. */
type Source = {
  overall: TypedDocumentNode<Answer<Overall>, Student>;
  month: TypedDocumentNode<Answer<Month>, Student & { nepaliMonth: number; nepaliYear: number }>;
};
export const ownMonths: Source = { overall: GET_STUDENT_ATTENDANCE, month: GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH };
export const monthsOfStudent: Source = {
  overall: GET_STUDENT_ATTENDANCE_FOR_PARENTS,
  month: GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH_FOR_PARENTS,
};

const dataOf = <Data,>(answer: Answer<Data> | undefined) => Object.values(answer ?? {})[0]?.data ?? undefined;
const asNumber = (amount: string | number | null | undefined) => Number.parseFloat(String(amount)) || 0;

/** The marked days of all months that have been seen. */
const entriesOf = (months: Month[]): AttendanceDateEntry[] =>
  months
    .flatMap((month) => month.attendance ?? [])
    .flatMap((record) => {
      const date = readInstant(record.date);
      if (record.date && !date) console.warn('Invalid date in attendance record:', record.date);
      const status = AttendanceStatus[record.status?.toLowerCase() as AttendanceStatus];
      return date && status ? [{ date, status }] : [];
    });

type StudentMonthsProps = {
  source: Source;
  /** Left out where the signed-in student asks. */
  id?: string;
  /** For the title of the pie. */
  monthNames?: readonly string[];
  /** The calendar stands there at once, before anything has been marked and after a failure too. */
  always?: boolean;
  /** Tells about the pressed day below the grid. */
  dayCard?: boolean;
  /** A pull loads these months alone instead of the whole app. */
  pullsMonths?: boolean;
  above: (overall: Overall | undefined) => ReactNode;
  below?: (overall: Overall | undefined) => ReactNode;
};

/** One student's attendance, month by month. */
export function StudentMonths({
  source,
  id,
  monthNames = MONTHS,
  always = false,
  dayCard = false,
  pullsMonths = false,
  above,
  below,
}: StudentMonthsProps) {
  const client = useApolloClient();
  const now = useNow();
  // Empty until the calendar stands there and names its month.
  const [chosen, setChosen] = useState<BsMonth>();
  const { year, month } = chosen ?? englishToNepali(now);
  const [pressed, setPressed] = useState<PressedDay>();
  const [months, setMonths] = useState<Record<string, Month>>({});
  const key = `${year}-${month}`;

  const student = (id === undefined ? {} : { studentId: id }) as Student;
  const skip = id === '';
  const overall = useAsk({ query: source.overall, variables: student, skip });
  const question = { query: source.month, variables: { ...student, nepaliMonth: month, nepaliYear: year } };
  // A month that has been seen is not asked for again.
  const asked = useAsk({ ...question, skip, fetchPolicy: key in months ? 'cache-first' : 'cache-and-network' });
  // What the phone remembers of an earlier visit is shown, but doesn't count as seen.
  const answer = dataOf(asked.data);
  if (answer && !asked.loading && !asked.error && months[key] !== answer) setMonths({ ...months, [key]: answer });
  const shown = answer ?? months[key];
  const all = dataOf(overall.data);

  /** Joins the request on its way, which would end with the month: its answer is there when somebody turns back. */
  async function finish() {
    const { data } = await client.query({ ...question, fetchPolicy: 'network-only' });
    const late = dataOf(data);
    if (late) setMonths((old) => ({ ...old, [key]: late }));
  }
  function show(to: BsMonth) {
    if (asked.loading) finish().catch(() => {});
    setChosen(to);
    setPressed(undefined);
  }

  const refresh = () => Promise.all([overall.refetch(), asked.refetch()]);
  const old = {
    error: (all && overall.error) ?? (shown && asked.error),
    loading: overall.loading || asked.loading,
    refetch: refresh,
  };
  const waiting = asked.loading && !shown;
  const lost = !all && (overall.failed || asked.failed);
  const waits = !all && (overall.loading || (waiting && !always));
  const isLate = useTooLong(waits);
  // Nothing takes the calendar's place any more once it is there: somebody may be turning the months.
  if (!all && !chosen && !isLate) {
    if (waits) return <Placeholder text="Loading attendance..." />;
    if (lost && !always) return <ErrorScreen text={explain(overall.error ?? asked.error)} onRetry={refresh} />;
  }

  const [present, absent, late] = [shown?.present, shown?.absent, shown?.late].map(asNumber);
  const total = asNumber(shown?.totalDays) || bsMonthLength(year, month);
  return (
    <Page reload={pullsMonths ? <ReloadControl reload={refresh} /> : <GlobalRefreshControl />}>
      {lost ? (
        <FailureCard
          title="Attendance data unavailable"
          text="We could not load records right now, but the attendance view is ready."
          onRetry={refresh}
        />
      ) : all || !overall.loading ? (
        above(all)
      ) : (
        <Waiting />
      )}
      <Outdated asked={old} />
      <NepaliCalendar
        attendanceDates={entriesOf(Object.values(shown ? { ...months, [key]: shown } : months))}
        currentDate={now}
        onMonthChange={show}
        onDayPress={(day, entry, englishDate) => setPressed({ ...day, englishDate, status: entry?.status })}
      />
      {dayCard && pressed ? <DayCard {...pressed} /> : null}
      {waiting ? (
        <View style={{ alignItems: 'center', padding: Spacing.base }}>
          <IconWords icon={Spinner} tint quiet>
            Loading month data...
          </IconWords>
        </View>
      ) : asked.failed && !shown ? (
        lost ? null : (
          <FailureCard title="This month could not be loaded" text={explain(asked.error)} onRetry={asked.refetch} />
        )
      ) : shown || always ? (
        <AttendancePieChart
          data={{
            month: `${monthNames[month - 1]} ${year}`,
            present,
            absent,
            late,
            others: Math.max(0, total - present - absent - late),
            total,
            percentage: asNumber(shown?.attendancePercentage),
          }}
        />
      ) : null}
      {below?.(all)}
    </Page>
  );
}
