export {
  PlainStack as AttendanceLayout,
  /** The hub of administrators and staff. */
  PlainStack as AttendanceModuleLayout,
  PlainStack as MakeAttendanceLayout,
  /** A list of students, and the months of the one that was pressed. */
  PlainStack as ParentAttendanceLayout,
  PlainStack as PrincipalTeacherAttendanceLayout,
  PlainStack as StudentAttendanceLayout,
} from '@/ui/PlainStack';
