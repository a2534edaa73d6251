/*
 * Supplies the layouts of the people screens: three built by `officeStack` from a role's name, and
 * the others one shared `PlainStack` under several names.
 */
import { officeStack } from '@/shell/OfficeStack';

export const StudentModuleLayout = officeStack('Admin');
export const TeacherModuleLayout = officeStack('Teacher');
export const StaffModuleLayout = officeStack('Staff');
export {
  PlainStack as ChangePasswordLayout,
  PlainStack as PrincipalPeopleListLayout,
  PlainStack as StaffDirectoryLayout,
  PlainStack as StudentProfileLayout,
  PlainStack as StudentsDirectoryLayout,
  PlainStack as TeacherListLayout,
  PlainStack as TeachersDirectoryLayout,
} from '@/ui/PlainStack';
