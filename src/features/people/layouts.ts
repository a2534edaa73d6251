export {
  OfficeStack as StaffModuleLayout,
  OfficeStack as StudentModuleLayout,
  OfficeStack as TeacherModuleLayout,
} from '@/shell/OfficeStack';
export {
  PlainStack as ChangePasswordLayout,
  PlainStack as PrincipalPeopleListLayout,
  PlainStack as StaffDirectoryLayout,
  PlainStack as StudentProfileLayout,
  PlainStack as StudentsDirectoryLayout,
  PlainStack as TeacherListLayout,
  PlainStack as TeachersDirectoryLayout,
} from '@/ui/PlainStack';
