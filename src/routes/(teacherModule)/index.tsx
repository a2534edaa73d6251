export { TeacherModuleScreen as default } from '@/features/people/modules';
