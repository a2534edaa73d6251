/*
 * Shows a teacher the sums and the records that the server returns for a chosen day. The chosen
 * moment lives in a store and is turned into a date key, which both the query and the day button
 * use. Picking another day writes a new moment to the store, which changes the key and thereby the
 * query. Below the button stands either a failure, a placeholder or the content.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CheckCircle from 'lucide-react-native/icons/circle-check';
import XCircle from 'lucide-react-native/icons/circle-x';
import { GET_TEACHER_ATTENDANCE } from '@/api/teacher';
import { DayButton } from '@/calendar/DayButton';
import { nepaliDay } from '@/calendar/written';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useToday } from '@/core/clock';
import { useTeacherAttendanceDateStore } from '@/core/day';
import { formatKathmanduDateKey, schoolMoment } from '@/core/schoolTime';
import { explain, useAsk } from '@/data/ask';
import { Card, EmptyCard } from '@/ui/Card';
import { FailureCard } from '@/ui/ErrorScreen';
import { Figures } from '@/ui/Figures';
import { IconWords } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';
import { capitalised } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/** A teacher's own attendance, as the school sums it up for a chosen day. */
export function TeacherAttendanceHistoryScreen() {
  const { selectedDate, setSelectedDate } = useTeacherAttendanceDateStore();
  // An empty key skips the query. The page then shows its zeros, because the placeholder is meant
  // for a day whose answer is still to come.
  const day = formatKathmanduDateKey(selectedDate);
  const today = useToday();
  const asked = useAsk({
    query: GET_TEACHER_ATTENDANCE,
    variables: { date: day, page: 1, limit: 20 },
    skip: !day,
    fetchPolicy: 'network-only',
    whole: true,
  });
  // `sum` is undefined until an answer has come, hence the fallbacks to 0, '0%' and an empty list
  // below.
  const sum = asked.data?.getTeacherAttendance;
  const records = sum?.attendanceDate ?? [];

  // The picked day is stored as its noon. That is hours away from either midnight, so a small
  // shift between time zones leaves the date as it was. A failure is tested before the data, so it
  // takes the place of the figures even if an earlier answer is at hand. The figures are the
  // server's own and are not counted from the records below, of which one page of at most 20 is
  // requested.
  return (
    <Page reload={<GlobalRefreshControl />}>
      <DayButton
        day={day}
        begin={today}
        onDay={(key) => setSelectedDate(schoolMoment(key, '12:00:00'))}
        title="Select Attendance Date"
        label="Attendance Date (Tap to change)"
        // One line for the Nepali date and one for the English date.
        unset={'N/A\nN/A'}
        english="long"
      />
      {asked.failed ? (
        <FailureCard text={`Error: ${explain(asked.error)}`} onRetry={asked.refetch} />
      ) : day && !asked.data ? (
        <Placeholder text="Loading..." />
      ) : (
        <>
          <Card style={{ gap: Spacing.md }}>
            <Words size="4xl" bold centred color={Colors.primary}>
              {sum?.avaerageAttendance || '0%'}
            </Words>
            <Words quiet centred>
              Attendance
            </Words>
            <Figures
              items={[
                ['Total Days', sum?.totalDays ?? 0],
                ['Present', sum?.presentDays ?? 0],
                ['Absent', sum?.absentDays ?? 0],
              ]}
            />
          </Card>
          <Section title="Recent Attendance">
            {records.length ? null : <EmptyCard title="No attendance records available" />}
            {records.map(({ attendanceId, attendanceDate, status }, at) => {
              // Here `attendanceDate` is the date of a single record, while in `sum` the same name
              // holds the list. If the key comes out empty, `&&` skips `nepaliDay` and the title
              // stays empty too.
              const date = formatKathmanduDateKey(attendanceDate);
              // The check mark needs exactly 'present'. Each other status gets the cross, null
              // included, while the badge still shows the word of the status itself.
              const [icon, color] =
                status === 'present' ? ([CheckCircle, '#22C55E'] as const) : ([XCircle, Colors.error] as const);
              // A record without an id is keyed by its position in the list.
              return (
                <RecordCard
                  key={attendanceId ?? at}
                  icon={CalendarDays}
                  title={date && nepaliDay(date)}
                  lines={[date]}
                  badge={
                    <IconWords icon={icon} gap="xs" strong color={color}>
                      {capitalised(status)}
                    </IconWords>
                  }
                />
              );
            })}
          </Section>
        </>
      )}
    </Page>
  );
}
