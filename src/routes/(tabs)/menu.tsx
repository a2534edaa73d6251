export { StudentMenuScreen as default } from '@/shell/menus/StudentMenuScreen';
