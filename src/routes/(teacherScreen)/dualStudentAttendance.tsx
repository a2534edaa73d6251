export { DualStudentAttendance as default } from '@/features/attendance/registers/DualStudentAttendance';
