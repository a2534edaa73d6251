export { PrincipalSalaryLayout as default } from '@/features/finance/layouts';
