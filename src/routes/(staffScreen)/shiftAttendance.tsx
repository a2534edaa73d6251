export { StaffShiftAttendanceScreen as default } from '@/features/attendance/staff/shifts';
