export { PrincipalTransportLayout as default } from '@/features/services/layouts';
