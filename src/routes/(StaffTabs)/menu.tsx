export { StaffMenuScreen as default } from '@/shell/menus/StaffMenuScreen';
