export { PrincipalHomeScreen as default } from '@/shell/home/PrincipalHomeScreen';
