export { AttendanceModuleScreen as default } from '@/features/attendance/overview/AttendanceModuleScreen';
