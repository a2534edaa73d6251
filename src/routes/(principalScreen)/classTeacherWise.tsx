export { ClassTeacherWiseScreenWrapper as default } from '@/features/attendance/overview/ClassTeacherWiseAttendanceScreen';
