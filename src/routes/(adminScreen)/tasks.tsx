export { AdminTasksScreen as default } from '@/features/operations/tasks/screens';
