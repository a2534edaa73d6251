export { ParentFeeLayout as default } from '@/features/finance/layouts';
