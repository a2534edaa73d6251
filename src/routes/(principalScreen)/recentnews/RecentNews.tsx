export { RecentNewsScreen as default } from '@/features/notices/news/screens';
