export { TeacherAttendanceScreen as default } from '@/features/attendance/staff/TeacherAttendanceUI';
