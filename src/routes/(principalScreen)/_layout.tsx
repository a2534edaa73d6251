export { PrincipalScreenLayout as default } from '@/shell/RoleStack';
