export { ManagementNoticesScreen as default } from '@/features/notices/ManagementNotices';
