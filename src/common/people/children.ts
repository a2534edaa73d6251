import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { useAsk } from '@/data/ask';
import { type SelectedStudent, useParentStudentStore } from './parentStudent';

type Asking = { skip?: boolean; fetchPolicy?: 'network-only' };
const NONE: SelectedStudent[] = [];

/** The signed-in parent's children beside their question; undefined until they are known. */
export function useChildren(asking: Asking = {}) {
  const asked = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, ...asking });
  return { ...asked, children: asked.data && (asked.data.getStudentDetailsByParent?.data ?? NONE) };
}

/** The child that a parent has chosen elsewhere, else the first one. Its `name` says whose page it is, unless there is only one. */
export function useChild(skip = false) {
  const chosen = useParentStudentStore((state) => state.selectedStudent);
  const { children, ...asked } = useChildren({ skip });
  const child = chosen ?? children?.[0];
  return { ...asked, child, isChosen: !!chosen, name: children?.length === 1 ? '' : child?.studentName };
}
