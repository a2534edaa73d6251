export { PrincipalLiveClassLayout as default } from '@/features/operations/layouts';
