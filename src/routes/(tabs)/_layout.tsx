export { StudentTabLayout as default } from '@/shell/RoleTabs';
