export { ParentAttendanceLayout as default } from '@/features/attendance/layouts';
