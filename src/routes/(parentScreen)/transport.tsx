export { ParentTransportScreen as default } from '@/features/services/transport/ParentTransportScreen';
