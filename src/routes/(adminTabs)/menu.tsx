export { AdminMenuScreen as default } from '@/shell/menus/AdminMenuScreen';
