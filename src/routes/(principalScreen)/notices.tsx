export { PrincipalNoticesScreen as default } from '@/features/notices/NoticesScreens';
