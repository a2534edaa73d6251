export { PrincipalTabLayout as default } from '@/shell/RoleTabs';
