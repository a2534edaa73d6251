import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { TaskManagementMobileScreen } from './TaskManagementMobileScreen';

const tasksOf = (role: string) => () => <TaskManagementMobileScreen role={role} />;

export const AdminTasksScreen = tasksOf('Admin');
export const PrincipalTasksScreen = tasksOf('Principal');
export const StaffTasksScreen = tasksOf('Staff');

const TeacherTasks = tasksOf('Teacher');
/** The header of the teachers' stack, above this one, keeps clear of the status bar already. */
export const TeacherTasksScreen = () => (
  <SafeAreaInsetsContext value={{ ...useSafeAreaInsets(), top: 0 }}>
    <TeacherTasks />
  </SafeAreaInsetsContext>
);
