export { StudentFeeScreen as default } from '@/features/finance/StudentFeeScreen';
