import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { useAsk } from '@/data/ask';
import { type SelectedStudent, useParentStudentStore } from './parentStudent';

type Asking = { fetchPolicy?: 'network-only' | 'cache-first' };
const NONE: SelectedStudent[] = [];

/** The signed-in parent's children beside their question; undefined until they are known. */
export function useChildren(asking: Asking = {}) {
  const asked = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, ...asking });
  return { ...asked, children: asked.data && (asked.data.getStudentDetailsByParent?.data ?? NONE) };
}

/**
 * The child of that id; without one that which a parent has chosen elsewhere, else the first. Its `name` says whose page it is, unless
 * there is only one.
 */
export function useChild(id?: string) {
  const chosen = useParentStudentStore((state) => state.selectedStudent);
  // Whoever names a child has seen them all.
  const { children, ...asked } = useChildren(id ? { fetchPolicy: 'cache-first' } : {});
  const child = id ? children?.find((one) => one.studentId === id) : (chosen ?? children?.[0]);
  return { ...asked, child, isChosen: !!chosen, name: children?.length === 1 ? '' : child?.studentName };
}
