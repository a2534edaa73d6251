export { StaffHostelScreen as default } from '@/features/services/hostel/HostelMobileScreen';
