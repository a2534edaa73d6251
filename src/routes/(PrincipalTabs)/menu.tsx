export { PrincipalMenuScreen as default } from '@/shell/menus/PrincipalMenuScreen';
