/*
 * Shows staff and teachers their shifts of today and, below, the records of their recent shifts.
 * Both screens are the same component and differ in the `personType` that goes to the card and the
 * query. A punch on the card calls the query's `refetch`, which brings the new punch into the list
 * below. Minutes that the server leaves out count as 0, so a record without them reads "Late 0m -
 * Early 0m - Worked 0m".
 */
import { GET_MY_RECENT_SHIFT_ATTENDANCE } from '@/api/staff';
import { punchLine, ShiftAttendanceCard, StatusWord, useShiftsKnown } from '@/common/day/ShiftAttendanceCard';
import { WaitingCard } from '@/common/WaitingCard';
import { useInTime } from '@/core/clock';
import { formatKathmanduDateTime } from '@/core/schoolTime';
import { Answered, useAsk } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { EmptyCard } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { RecordCard } from '@/ui/RecordCard';
import { Section } from '@/ui/Section';

export const StaffShiftAttendanceScreen = () => <ShiftScreen personType="STAFF" />;
export const TeacherShiftAttendanceScreen = () => <ShiftScreen personType="TEACHER" />;

/** Today's shifts, with the records of earlier days below. The screen has no header, so it keeps clear of the status bar. */
function ShiftScreen({ personType }: { personType: 'STAFF' | 'TEACHER' }) {
  usePageTitle('Shift Attendance');
  // Apollo's `network-only` asks the server at each opening instead of trusting cached records,
  // which may lack the latest punches.
  const recent = useAsk({
    query: GET_MY_RECENT_SHIFT_ATTENDANCE,
    variables: { personType },
    fetchPolicy: 'network-only',
    whole: true,
  });
  // Holds back only the section with the records. Their query has already started above, so it
  // doesn't wait for the shifts.
  const isReady = useInTime(useShiftsKnown(personType));
  return (
    <BelowStatusBar>
      <Page>
        <ShiftAttendanceCard personType={personType} onPunched={recent.refetch} />
        {isReady ? (
          <Section title="Recent Records">
            <Answered card asked={recent} waiting={<WaitingCard />}>
              {({ getMyRecentShiftAttendance: records }) =>
                records.length ? (
                  records.map((record, at) => (
                    <RecordCard
                      key={record.recordId ?? at}
                      title={record.shift?.name || 'Shift'}
                      badge={<StatusWord status={record.status ?? ''} />}
                      lines={[
                        punchLine(record, formatKathmanduDateTime, '-'),
                        `Late ${record.lateMinutes ?? 0}m - Early ${record.earlyLeaveMinutes ?? 0}m - Worked ${record.workedMinutes ?? 0}m`,
                      ]}
                    />
                  ))
                ) : (
                  <EmptyCard title="No recent shift records" />
                )
              }
            </Answered>
          </Section>
        ) : null}
      </Page>
    </BelowStatusBar>
  );
}
