export { StudentAttendanceLayout as default } from '@/features/attendance/layouts';
