export { StaffRecentNewsScreen as default } from '@/features/notices/news/screens';
