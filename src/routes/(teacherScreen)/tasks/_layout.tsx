export { TeacherTasksLayout as default } from '@/features/operations/layouts';
