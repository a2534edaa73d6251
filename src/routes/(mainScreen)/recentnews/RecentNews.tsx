export { StudentRecentNews as default } from '@/features/notices/news/screens';
