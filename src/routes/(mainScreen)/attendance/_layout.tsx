export { AttendanceLayout as default } from '@/features/attendance/layouts';
