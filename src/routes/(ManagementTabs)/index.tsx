export { ManagementHomeScreen as default } from '@/shell/home/ManagementHomeScreen';
