export { TeacherListLayout as default } from '@/features/people/layouts';
