export { AttendanceModuleLayout as default } from '@/features/attendance/overview/AttendanceModuleLayout';
