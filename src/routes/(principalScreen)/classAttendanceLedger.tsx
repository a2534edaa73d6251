export { ClassAttendanceLedgerScreen as default } from '@/features/attendance/overview/ClassAttendanceLedgerScreen';
