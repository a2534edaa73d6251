import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { useParentStudentStore } from '@/shell/parentStudent';
import { useAsk } from '@/ui/data';

/** The chosen child of the signed-in parent, else the first one; `asked` brings that one. */
export function useChild(skip = false) {
  const chosen = useParentStudentStore((state) => state.selectedStudent);
  const asked = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, skip: skip || Boolean(chosen) });
  return { child: chosen ?? asked.data?.getStudentDetailsByParent?.data?.[0], asked };
}
