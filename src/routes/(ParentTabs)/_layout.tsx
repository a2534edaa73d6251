export { ParentTabLayout as default } from '@/shell/RoleTabs';
