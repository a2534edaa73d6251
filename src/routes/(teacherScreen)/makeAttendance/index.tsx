export { MakeAttendanceScreen as default } from '@/features/attendance/staff/TakeTeacherAttendance';
