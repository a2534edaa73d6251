export { TeacherNoticesScreen as default } from '@/features/notices/NoticesScreens';
