export { StaffSalaryScreen as default } from '@/features/finance/SalaryScreen';
