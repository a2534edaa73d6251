export { ManagementTabLayout as default } from '@/shell/RoleTabs';
