import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { useAsk } from '@/ui/data';
import type { SelectedStudent } from './parentStudent';

type Asking = { skip?: boolean; fetchPolicy?: 'network-only' };
const NONE: SelectedStudent[] = [];

/** The signed-in parent's children beside their question; undefined until they are known. */
export function useChildren(asking: Asking = {}) {
  const asked = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, ...asking });
  return { ...asked, children: asked.data && (asked.data.getStudentDetailsByParent?.data ?? NONE) };
}
