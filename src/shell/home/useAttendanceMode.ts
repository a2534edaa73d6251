import { GET_ATTENDANCE_MODE } from '@/api/staff';
import { useShiftsKnown } from '@/common/day/ShiftAttendanceCard';
import { useInTime } from '@/core/clock';
import { useAsk } from '@/data/ask';

/**
 * Gives two answers: whether people check in for each shift and not once a day, and whether to show the page below the check-in card. The
 * page waits until the card has its final height, but not for long.
 */
export function useAttendanceMode(personType: 'STAFF' | 'TEACHER') {
  const { data, failed } = useAsk({ query: GET_ATTENDANCE_MODE, orNull: true });
  const isShiftWise = data?.getSchoolAttendanceSetting?.attendanceMode === 'SHIFT_WISE';
  const areShiftsKnown = useShiftsKnown(personType, !isShiftWise);
  return [isShiftWise, useInTime((!!data || failed) && areShiftsKnown)] as const;
}
