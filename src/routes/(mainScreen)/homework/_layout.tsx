export { NotificationsLayout as default } from '@/features/homework/layouts';
