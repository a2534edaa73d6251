export { ManagementNoticesTab as default } from '@/features/notices/ManagementNotices';
