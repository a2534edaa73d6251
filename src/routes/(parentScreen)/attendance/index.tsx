export { ParentAttendanceScreen as default } from '@/features/attendance/months/ParentAttendanceScreen';
