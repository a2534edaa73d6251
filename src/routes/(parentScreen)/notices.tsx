export { ParentNoticesScreen as default } from '@/features/notices/NoticesScreens';
