export { StaffTransportScreen as default } from '@/features/services/transport/StaffTransportScreen';
