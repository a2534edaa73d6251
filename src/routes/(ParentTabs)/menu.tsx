export { ParentMenuScreen as default } from '@/shell/menus/ParentMenuScreen';
