export { AdminScreenLayout as default } from '@/shell/RoleStack';
