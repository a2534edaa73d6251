import { officeStack } from '@/shell/OfficeStack';

/** The hub of administrators and staff. */
export const AttendanceModuleLayout = officeStack('Admin');
export {
  PlainStack as AttendanceLayout,
  PlainStack as MakeAttendanceLayout,
  /** A list of students, and the months of the one that was pressed. */
  PlainStack as ParentAttendanceLayout,
  PlainStack as PrincipalTeacherAttendanceLayout,
  PlainStack as StudentAttendanceLayout,
} from '@/ui/PlainStack';
