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

/** The questions for a student's whole year and for one month. Students have their own ones, but the answers have the same shape. */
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

/** The marked days of some months, as the calendar expects them. */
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
  /** The id of the student. Without it, the signed-in student's own months are shown. */
  id?: string;
  /** The names of the months in the title of the pie chart. */
  monthNames?: readonly string[];
  /** Shows the calendar and the pie chart even if there are no records yet, or if they could not be loaded. */
  always?: boolean;
  /** Shows a card with the pressed day below the calendar. */
  dayCard?: boolean;
  /** Pulling the page down reloads only this screen, and not the whole app. */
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
  // Undefined until the calendar is on the screen and reports its first month.
  const [chosen, setChosen] = useState<BsMonth>();
  const { year, month } = chosen ?? englishToNepali(now);
  const [pressed, setPressed] = useState<PressedDay>();
  const [months, setMonths] = useState<Record<string, Month>>({});
  const key = `${year}-${month}`;

  const student = (id === undefined ? {} : { studentId: id }) as Student;
  const skip = id === '';
  const overall = useAsk({ query: source.overall, variables: student, skip });
  const question = { query: source.month, variables: { ...student, nepaliMonth: month, nepaliYear: year } };
  // A month that has come from the server is not asked for again.
  const asked = useAsk({ ...question, skip, fetchPolicy: key in months ? 'cache-first' : 'cache-and-network' });
  // `months` only keeps answers from the server. One that the phone has cached on an earlier visit is shown until the new one comes.
  const answer = dataOf(asked.data);
  if (answer && !asked.loading && !asked.error && months[key] !== answer) setMonths({ ...months, [key]: answer });
  const shown = answer ?? months[key];
  const all = dataOf(overall.data);

  /** Joins the month's running request, which would be cancelled with the next month. So its answer is there when somebody turns back. */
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
  const shownAnswers = {
    error: (all && overall.error) ?? (shown && asked.error),
    loading: overall.loading || asked.loading,
    refetch: refresh,
  };
  const waiting = asked.loading && !shown;
  const lost = !all && (overall.failed || asked.failed);
  const waits = !all && (overall.loading || (waiting && !always));
  const isLate = useTooLong(waits);
  // A spinner or a failure fills the page only before the calendar was shown. Later it would interrupt somebody who turns the months.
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
      <Outdated asked={shownAnswers} />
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
