export { ParentScreenLayout as default } from '@/shell/RoleStack';
