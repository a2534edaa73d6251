export { PrincipalTransportScreen as default } from '@/features/services/transport/PrincipalTransportScreen';
