import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Route } from '@/common/openRoute';
import { MobileSettingsScreen } from './MobileSettingsScreen';

export { PlainStack as SettingsLayout } from '@/ui/PlainStack';

const settingsOf = (role: string, passwordRoute?: Route) => () => (
  <MobileSettingsScreen role={role} passwordRoute={passwordRoute} />
);

export const StudentSettingsScreen = settingsOf('Student', '/(mainScreen)/changePassword');
export const ParentSettingsRoute = settingsOf('Parent');
export const TeacherSettingsRoute = settingsOf('Teacher', '/(teacherScreen)/changePassword');
export const PrincipalSettingsRoute = settingsOf('Principal');
export const StaffSettingsRoute = settingsOf('Staff');

/** The settings as a tab. The school's header above it keeps clear of the status bar already, so the page needs no space for it. */
const settingsTabOf = (role: string) => () => (
  <SafeAreaInsetsContext value={{ ...useSafeAreaInsets(), top: 0 }}>
    <MobileSettingsScreen role={role} />
  </SafeAreaInsetsContext>
);

export const AdminSettingsRoute = settingsTabOf('Admin');
export const ManagementSettingsRoute = settingsTabOf('Management');
