export { ManagementRecentNewsScreen as default } from '@/features/notices/news/ManagementRecentNewsScreen';
