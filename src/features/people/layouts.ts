export {
  OfficeStack as PrincipalPeopleListLayout,
  OfficeStack as StaffModuleLayout,
  OfficeStack as StudentModuleLayout,
  OfficeStack as TeacherListLayout,
  OfficeStack as TeacherModuleLayout,
} from '@/shell/OfficeStack';
export {
  PlainStack as ChangePasswordLayout,
  PlainStack as StaffDirectoryLayout,
  PlainStack as StudentProfileLayout,
  PlainStack as StudentsDirectoryLayout,
  PlainStack as TeachersDirectoryLayout,
} from '@/ui/PlainStack';
