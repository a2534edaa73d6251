export { StaffSendNoticeScreen as default } from '@/features/notices/compose/SendNoticeScreen';
