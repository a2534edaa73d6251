export { PrincipalSendNoticeScreen as default } from '@/features/notices/compose/SendNoticeScreen';
