export { AdminTabLayout as default } from '@/shell/RoleTabs';
