/*
 * Builds the layout of the module with `officeStack`, and passes one plain stack on under five
 * names.
 */
import { officeStack } from '@/shell/OfficeStack';

export const AttendanceModuleLayout = officeStack('Admin');
export {
  PlainStack as AttendanceLayout,
  PlainStack as MakeAttendanceLayout,
  PlainStack as ParentAttendanceLayout,
  PlainStack as PrincipalTeacherAttendanceLayout,
  PlainStack as StudentAttendanceLayout,
} from '@/ui/PlainStack';
