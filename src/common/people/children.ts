import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { useAsk } from '@/ui/data';
import type { SelectedStudent } from './parentStudent';

type Asking = { skip?: boolean; fetchPolicy?: 'network-only' };
const NONE: SelectedStudent[] = [];

/** The signed-in parent's children beside their question; undefined until they are known. */
export function useChildren(asking: Asking = {}) {
  const { data, failed, ...asked } = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, ...asking });
  const answer = data?.getStudentDetailsByParent;
  return {
    ...asked,
    data: answer ? data : undefined,
    // A school that answers nothing has not said that there are no children.
    failed: failed || (answer === null && !asked.loading),
    children: answer ? (answer.data ?? NONE) : undefined,
  };
}
