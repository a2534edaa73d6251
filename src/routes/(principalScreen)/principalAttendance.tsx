export { PrincipalAttendanceScreen as default } from '@/features/attendance/staff/MarkingScreen';
