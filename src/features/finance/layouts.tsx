import { titledStack } from '@/common/headers/titledStack';

export const ParentFeeLayout = titledStack('Parent', { index: 'Fees & Payments' });

export { OfficeStack as AdminAccountLayout } from '@/shell/OfficeStack';
export {
  PlainStack as PrincipalSalaryLayout,
  PlainStack as SalaryLayout,
  PlainStack as StaffSalaryLayout,
} from '@/ui/PlainStack';
