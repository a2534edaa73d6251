export { AdminAccountScreen as default } from '@/features/finance/account/AdminAccountScreen';
