export { TeacherScreenLayout as default } from '@/shell/RoleStack';
