export { PrincipalSalaryScreen as default } from '@/features/finance/SalaryScreen';
