export { PrincipalHostelScreen as default } from '@/features/services/hostel/HostelMobileScreen';
