export { PrincipalTasksScreen as default } from '@/features/operations/tasks/screens';
