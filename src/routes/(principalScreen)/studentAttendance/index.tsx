export { StudentAttendanceList as default } from '@/features/attendance/overview/StudentAttendanceList';
