export { ParentTodayNewsScreen as default } from '@/features/notices/news/screens';
