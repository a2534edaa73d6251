export { AttendanceAnalyticsScreen as default } from '@/features/attendance/overview/AttendanceAnalyticsScreen';
