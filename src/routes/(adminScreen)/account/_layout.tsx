export { AdminAccountLayout as default } from '@/features/finance/layouts';
