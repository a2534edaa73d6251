export {
  OfficeStack as PrincipalPeopleListLayout,
  OfficeStack as StudentModuleLayout,
  OfficeStack as TeacherListLayout,
} from '@/shell/OfficeStack';
export { PlainStack as StaffModuleLayout, PlainStack as TeacherModuleLayout } from '@/ui/PlainStack';
