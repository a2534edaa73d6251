export { ClassTeacherAttendanceScreen as default } from '@/features/attendance/registers/ClassTeacherAttendanceScreen';
