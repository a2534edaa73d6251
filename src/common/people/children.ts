import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { useAsk } from '@/data/ask';
import { type SelectedStudent, useParentStudentStore } from './parentStudent';

type Asking = { fetchPolicy?: 'network-only' | 'cache-first' };
const NONE: SelectedStudent[] = [];

/** Asks for the signed-in parent's children. `children` is undefined until they are known. */
export function useChildren(asking: Asking = {}) {
  const asked = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, ...asking });
  return { ...asked, children: asked.data && (asked.data.getStudentDetailsByParent.data ?? NONE) };
}

/**
 * The child with this id. Without an id it is the child that the parent has chosen on another screen, or else the first. `name` is for
 * the title of the page, and empty when the parent has only one child.
 */
export function useChild(id?: string) {
  const chosen = useParentStudentStore((state) => state.selectedStudent);
  // With an id the parent comes from a list of the children, so the phone has them already.
  const { children, ...asked } = useChildren(id ? { fetchPolicy: 'cache-first' } : {});
  const child = id ? children?.find((one) => one.studentId === id) : (chosen ?? children?.[0]);
  return { ...asked, child, isChosen: !!chosen, name: children?.length === 1 ? '' : child?.studentName };
}
