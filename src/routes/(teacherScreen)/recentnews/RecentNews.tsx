export { TeacherRecentNews as default } from '@/features/notices/news/screens';
