export { StaffTasksScreen as default } from '@/features/operations/tasks/screens';
