export { StaffTasksLayout as default } from '@/features/operations/layouts';
