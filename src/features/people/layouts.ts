export {
  OfficeStack as PrincipalPeopleListLayout,
  OfficeStack as StudentModuleLayout,
  OfficeStack as TeacherListLayout,
} from '@/shell/OfficeStack';
export {
  PlainStack as ChangePasswordLayout,
  PlainStack as StaffDirectoryLayout,
  PlainStack as StaffModuleLayout,
  PlainStack as StudentProfileLayout,
  PlainStack as StudentsDirectoryLayout,
  PlainStack as TeacherModuleLayout,
  PlainStack as TeachersDirectoryLayout,
} from '@/ui/PlainStack';
