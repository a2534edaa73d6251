export { ClassAttendanceScreen as default } from '@/features/attendance/registers/ClassAttendanceScreen';
