export { StaffTabLayout as default } from '@/shell/RoleTabs';
