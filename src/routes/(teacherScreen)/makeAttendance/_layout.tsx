export { MakeAttendanceLayout as default } from '@/features/attendance/layouts';
