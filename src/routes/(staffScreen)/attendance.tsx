export { StaffAttendanceScreen as default } from '@/features/attendance/staff/MarkingScreen';
