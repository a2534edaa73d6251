export { TeacherTasksScreen as default } from '@/features/operations/tasks/screens';
