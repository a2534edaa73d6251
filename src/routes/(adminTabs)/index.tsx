export { AdminHomeScreen as default } from '@/shell/home/AdminHomeScreen';
