export { ManagementScreenLayout as default } from '@/shell/RoleStack';
