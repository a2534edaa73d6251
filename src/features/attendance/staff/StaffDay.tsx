/*
 * Shows the attendance of the staff on one day, without a way to change it. The day from `useDay`
 * is the variable of the query, so the arrows above the list change the day and with it the
 * answer. The answer becomes rows that carry one status word each, and the same rows feed both the
 * list and the figures above it.
 */
import Clock from 'lucide-react-native/icons/clock';
import UserX from 'lucide-react-native/icons/user-x';
import { DayArrows } from '@/calendar/DayArrows';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useDay } from '@/core/day';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { usePageTitle } from '@/platform/usePageTitle';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { IconWords } from '@/ui/IconWords';
import { GET_ALL_STAFF_ATTENDANCE } from '../documents';
import { StatusFigures, StatusRow } from '../overview/DayStatus';
import { recordsOf } from '../records';

/** The screen for its route, which has no header. `BelowStatusBar` keeps the page clear of the status bar. */
export const StaffAttendanceScreenWrapper = () => (
  <BelowStatusBar>
    <PrincipalStaffAttendanceScreen />
  </BelowStatusBar>
);

/** Which members of the staff were present on a day. */
export function PrincipalStaffAttendanceScreen() {
  usePageTitle('Staff Attendance');
  const [day, setDay] = useDay();
  const asked = useAsk({ query: GET_ALL_STAFF_ATTENDANCE, variables: { date: day } });
  // The first record that `recordsOf` returns decides the word, so 'PRESENT' becomes 'present'. An
  // empty status falls through `||` to 'absent' just like a null one.
  const rows = (asked.data?.getAllStaffAttendance ?? []).map((one) => ({
    ...one,
    // People without a record count as absent.
    word: recordsOf(one.attendance)[0]?.status?.toLowerCase() || 'absent',
  }));
  // Beside the clock stands the `customId` or, if that is empty or null, the first eight
  // characters of `staffId`. The figures are left out while there are no rows, so a day that is
  // still loading doesn't show zeros.
  return (
    <GrowingList
      list={unpaged(asked, rows)}
      id={({ staffId }) => staffId}
      row={({ fullName, customId, staffId, word }) => (
        <StatusRow name={fullName ?? ''} letter="S" word={word}>
          <IconWords icon={Clock} gap="xs" size="sm" quiet>
            {customId || staffId?.slice(0, 8)}
          </IconWords>
        </StatusRow>
      )}
      reload={<GlobalRefreshControl />}
      top={
        <>
          <DayArrows day={day} onDay={setDay} text="Staff attendance for the day" />
          {rows.length ? <StatusFigures words={rows.map(({ word }) => word)} people={rows} /> : null}
        </>
      }
      empty={{ icon: UserX, title: 'No staff records', text: 'No staff attendance found for this date.' }}
    />
  );
}
