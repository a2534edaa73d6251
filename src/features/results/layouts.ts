import { titledStack } from '@/common/headers/titledStack';

export {
  PlainStack as PrincipalResultLedgerLayout,
  PlainStack as ResultLayout,
  PlainStack as ResultLayoutParent,
  /** The stack of the screens for one student's ledger, for principals and for teachers. */
  PlainStack as ResultLedgerDetailsLayout,
} from '@/ui/PlainStack';
export const TeacherResultLedgerLayout = titledStack('Teacher', { index: 'Results' });
