export { StaffScreenLayout as default } from '@/shell/RoleStack';
