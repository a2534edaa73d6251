export { TodayNews as default } from '@/features/notices/news/screens';
