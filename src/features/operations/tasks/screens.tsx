/*
 * Gives each role its own component with a fixed fallback role. They are created once at import,
 * so their identity stays the same between renders.
 */
import { RefreshedAbove } from '@/platform/RefreshControl';
import { TaskManagementMobileScreen } from './TaskManagementMobileScreen';

const tasksOf = (role: string) => () => (
  <RefreshedAbove value>
    <TaskManagementMobileScreen role={role} />
  </RefreshedAbove>
);

export const AdminTasksScreen = tasksOf('Admin');
export const PrincipalTasksScreen = tasksOf('Principal');
export const StaffTasksScreen = tasksOf('Staff');
export const TeacherTasksScreen = tasksOf('Teacher');
