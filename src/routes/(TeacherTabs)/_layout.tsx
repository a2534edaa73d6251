export { TeacherTabLayout as default } from '@/shell/RoleTabs';
