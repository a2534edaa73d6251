/*
 * Gives the parents' fee pages a titled stack, while four other layouts share one `PlainStack`.
 */
import { titledStack } from '@/common/headers/titledStack';

export const ParentFeeLayout = titledStack('Parent', { index: 'Fees & Payments' });

export {
  PlainStack as AdminAccountLayout,
  PlainStack as PrincipalSalaryLayout,
  PlainStack as SalaryLayout,
  PlainStack as StaffSalaryLayout,
} from '@/ui/PlainStack';
