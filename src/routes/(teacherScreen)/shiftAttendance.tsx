export { TeacherShiftAttendanceScreen as default } from '@/features/attendance/staff/shifts';
