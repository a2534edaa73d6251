import { useChildren } from '@/common/people/children';
import { useParentStudentStore } from '@/common/people/parentStudent';

/** The chosen child of the signed-in parent, else the first one; `asked` brings that one. */
export function useChild(skip = false) {
  const chosen = useParentStudentStore((state) => state.selectedStudent);
  const { children, ...asked } = useChildren({ skip: skip || Boolean(chosen) });
  return { child: chosen ?? children?.[0], asked };
}
