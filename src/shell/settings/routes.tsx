import { MobileSettingsScreen } from './MobileSettingsScreen';

export { PlainStack as SettingsLayout } from '@/ui/PlainStack';

const settingsOf = (role: string, passwordRoute?: string) => () => (
  <MobileSettingsScreen role={role} passwordRoute={passwordRoute} />
);

export const StudentSettingsScreen = settingsOf('Student', '/(mainScreen)/changePassword');
export const ParentSettingsRoute = settingsOf('Parent');
export const TeacherSettingsRoute = settingsOf('Teacher', '/(teacherScreen)/changePassword');
export const PrincipalSettingsRoute = settingsOf('Principal');
export const StaffSettingsRoute = settingsOf('Staff');
export const AdminSettingsRoute = settingsOf('Admin');
export const ManagementSettingsRoute = settingsOf('Management');
