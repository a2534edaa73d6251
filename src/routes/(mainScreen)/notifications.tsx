export { NotificationsScreen as default } from '@/features/notices/StudentNotices';
