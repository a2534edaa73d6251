export { AttendanceDetailScreen as default } from '@/features/attendance/months/AttendanceDetailScreen';
