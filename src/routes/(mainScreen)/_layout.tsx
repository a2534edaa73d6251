export { MainScreenLayout as default } from '@/shell/RoleStack';
