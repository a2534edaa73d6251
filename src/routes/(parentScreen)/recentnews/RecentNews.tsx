export { ParentRecentNews as default } from '@/features/notices/news/screens';
