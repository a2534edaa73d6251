import { GET_ATTENDANCE_MODE } from '@/api/staff';
import { useShiftsKnown } from '@/common/day/ShiftAttendanceCard';
import { useInTime } from '@/core/clock';
import { useAsk } from '@/data/ask';

/**
 * Whether people check in for each shift or once a day, and whether to show what stands below the card for it: once the card has its final
 * height, or when that takes too long.
 */
export function useAttendanceMode(personType: 'STAFF' | 'TEACHER') {
  const { data, failed } = useAsk({ query: GET_ATTENDANCE_MODE, orNull: true });
  const isShiftWise = data?.getSchoolAttendanceSetting?.attendanceMode === 'SHIFT_WISE';
  const areShiftsKnown = useShiftsKnown(personType, !isShiftWise);
  return [isShiftWise, useInTime((!!data || failed) && areShiftsKnown)] as const;
}
