export { StudentOwnAttendanceScreen as default } from '@/features/attendance/months/StudentOwnAttendanceScreen';
