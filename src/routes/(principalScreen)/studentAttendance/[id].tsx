export { StudentAttendanceDetailScreen as default } from '@/features/attendance/months/StudentAttendanceDetailScreen';
