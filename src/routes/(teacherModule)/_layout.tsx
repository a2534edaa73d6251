export { TeacherModuleLayout as default } from '@/features/people/layouts';
