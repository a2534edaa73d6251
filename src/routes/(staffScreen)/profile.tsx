export { StaffProfileScreen as default } from '@/shell/menus/StaffProfileScreen';
