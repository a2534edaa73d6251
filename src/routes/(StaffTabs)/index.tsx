export { StaffHomeScreen as default } from '@/shell/home/StaffHomeScreen';
