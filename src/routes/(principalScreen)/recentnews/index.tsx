export { PrincipalTodayNewsScreen as default } from '@/features/notices/news/screens';
