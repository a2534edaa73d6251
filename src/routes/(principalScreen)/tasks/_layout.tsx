export { PrincipalTasksLayout as default } from '@/features/operations/layouts';
