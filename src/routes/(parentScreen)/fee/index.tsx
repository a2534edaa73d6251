export { ParentFeeScreen as default } from '@/features/finance/ParentFeeScreen';
