export { StaffAttendanceScreenWrapper as default } from '@/features/attendance/staff/StaffDay';
