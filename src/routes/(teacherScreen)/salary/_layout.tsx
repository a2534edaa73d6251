export { SalaryLayout as default } from '@/features/finance/layouts';
