export { StaffSalaryLayout as default } from '@/features/finance/layouts';
