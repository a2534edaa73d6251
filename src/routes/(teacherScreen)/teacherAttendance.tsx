export { TeacherAttendanceHistoryScreen as default } from '@/features/attendance/staff/TeacherAttendanceHistoryScreen';
