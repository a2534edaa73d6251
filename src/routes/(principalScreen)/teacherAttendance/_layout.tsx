export { PrincipalTeacherAttendanceLayout as default } from '@/features/attendance/layouts';
