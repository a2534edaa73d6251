export { AttendanceModuleLayout as default } from '@/features/attendance/layouts';
