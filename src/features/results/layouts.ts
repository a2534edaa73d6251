import { titledStack } from '@/common/headers/titledStack';

export {
  PlainStack as PrincipalResultLedgerLayout,
  PlainStack as ResultLayout,
  PlainStack as ResultLayoutParent,
  /** Of principals and of teachers. */
  PlainStack as ResultLedgerDetailsLayout,
} from '@/ui/PlainStack';
export const TeacherResultLedgerLayout = titledStack('Teacher', { index: 'Results' });
