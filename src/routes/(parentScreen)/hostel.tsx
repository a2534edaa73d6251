export { ParentHostelScreen as default } from '@/features/services/hostel/HostelMobileScreen';
