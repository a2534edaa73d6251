import type { TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH_FOR_PARENTS, GET_STUDENT_ATTENDANCE_FOR_PARENTS } from '@/api/parent';
import { GET_STUDENT_ATTENDANCE, GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH } from '@/api/shared';
import { bsMonthLength } from '@/calendar/bs';
import type { BsMonth } from '@/calendar/months';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useNow, useTooLong } from '@/core/clock';
import { readInstant } from '@/core/schoolTime';
import { explain, Outdated, useAsk, Waiting } from '@/data/ask';
import { ErrorScreen, FailureCard } from '@/ui/ErrorScreen';
import { IconWords, Spinner } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { Spacing } from '@/ui/tokens';
import { AttendancePieChart } from './AttendancePieChart';
import { DayCard, type PressedDay } from './DayCard';
import { statusIn } from './marks';
import { type AttendanceDateEntry, englishToNepali, MONTHS, NepaliCalendar } from './NepaliCalendar';

type Answer<Data> = { [root: string]: { data: Data | null } | null };
type DataOf<Result> = Result extends Answer<infer Data> ? Data : never;
type Overall = DataOf<ResultOf<typeof GET_STUDENT_ATTENDANCE>>;
type Month = DataOf<ResultOf<typeof GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH>>;
type Student = { studentId: string };

/** The queries for the whole year and for one month. Students have other queries than parents and the office. */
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
      const status = statusIn(record.status);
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
  const present = englishToNepali(now);
  const { year, month } = chosen ?? present;
  const [pressed, setPressed] = useState<PressedDay>();
  /** The months that have come from the server since this screen was opened. */
  const [loadedMonths, setLoadedMonths] = useState<Record<string, Month>>({});
  const key = `${year}-${month}`;

  const student = (id === undefined ? {} : { studentId: id }) as Student;
  const skip = id === '';
  const askedOverall = useAsk({ query: source.overall, variables: student, skip });
  const overall = dataOf(askedOverall.data);
  const question = { query: source.month, variables: { ...student, nepaliMonth: month, nepaliYear: year } };
  const fetchPolicy = key in loadedMonths ? 'cache-first' : 'cache-and-network';
  const askedMonth = useAsk({ ...question, skip, fetchPolicy });
  const answer = dataOf(askedMonth.data);
  const isFromServer = answer && !askedMonth.loading && !askedMonth.error;
  if (isFromServer && loadedMonths[key] !== answer) setLoadedMonths({ ...loadedMonths, [key]: answer });
  const shownMonth = answer ?? loadedMonths[key];

  /** Joins the running request of this month, so that it isn't cancelled when another month is chosen. Its answer is kept for later. */
  async function finish() {
    const { data } = await client.query({ ...question, fetchPolicy: 'network-only' });
    const late = dataOf(data);
    if (late) setLoadedMonths((old) => ({ ...old, [key]: late }));
  }
  function show(to: BsMonth) {
    if (askedMonth.loading) finish().catch(() => {});
    setChosen(to);
    setPressed(undefined);
  }

  const refresh = () => Promise.all([askedOverall.refetch(), askedMonth.refetch()]);
  const shownAnswers = {
    error: (overall && askedOverall.error) ?? (shownMonth && askedMonth.error),
    loading: askedOverall.loading || askedMonth.loading,
    refetch: refresh,
  };
  const isMonthLoading = askedMonth.loading && !shownMonth;
  const isLoading = !overall && (askedOverall.loading || (isMonthLoading && !always));
  const hasFailed = !overall && (askedOverall.failed || askedMonth.failed);
  const isLate = useTooLong(isLoading);
  // A spinner or a failure fills the page only until the calendar is shown. Later it would interrupt somebody who is looking at a month.
  if (!overall && !chosen && !isLate) {
    if (isLoading) return <Placeholder text="Loading attendance..." />;
    if (hasFailed && !always)
      return <ErrorScreen text={explain(askedOverall.error ?? askedMonth.error)} onRetry={refresh} />;
  }

  function overallPart() {
    if (hasFailed)
      return (
        <FailureCard
          title="Attendance data unavailable"
          text="We could not load records right now, but the attendance view is ready."
          onRetry={refresh}
        />
      );
    return overall || !askedOverall.loading ? above(overall) : <Waiting />;
  }
  function monthPart() {
    if (isMonthLoading)
      return (
        <View style={{ alignItems: 'center', padding: Spacing.base }}>
          <IconWords icon={Spinner} tint quiet>
            Loading month data...
          </IconWords>
        </View>
      );
    if (askedMonth.failed && !shownMonth)
      return hasFailed ? null : (
        <FailureCard
          title="This month could not be loaded"
          text={explain(askedMonth.error)}
          onRetry={askedMonth.refetch}
        />
      );
    if (!shownMonth && !always) return null;
    const [present, absent, late] = [shownMonth?.present, shownMonth?.absent, shownMonth?.late].map(asNumber);
    const total = asNumber(shownMonth?.totalDays) || bsMonthLength(year, month);
    return (
      <AttendancePieChart
        data={{
          month: `${monthNames[month - 1]} ${year}`,
          present,
          absent,
          late,
          others: Math.max(0, total - present - absent - late),
          total,
          percentage: asNumber(shownMonth?.attendancePercentage),
        }}
      />
    );
  }
  return (
    <Page reload={pullsMonths ? <ReloadControl reload={refresh} /> : <GlobalRefreshControl />}>
      {overallPart()}
      <Outdated asked={shownAnswers} />
      <NepaliCalendar
        // Turns to the new month when that begins.
        key={`${present.year}-${present.month}`}
        attendanceDates={entriesOf(Object.values(shownMonth ? { ...loadedMonths, [key]: shownMonth } : loadedMonths))}
        currentDate={now}
        onMonthChange={show}
        onDayPress={(day, entry, englishDate) => setPressed({ ...day, englishDate, status: entry?.status })}
      />
      {dayCard && pressed ? <DayCard {...pressed} /> : null}
      {monthPart()}
      {below?.(overall)}
    </Page>
  );
}
