import type { ResultOf } from '@/api/graphql';
import type { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { createPersonal } from '@/data/signIn';

type Answer = ResultOf<typeof GET_STUDENT_DETAILS_BY_PARENT>;

/** A child of the signed-in parent, as the server lists it. */
export type SelectedStudent = NonNullable<NonNullable<Answer['getStudentDetailsByParent']>['data']>[number];

type ParentStudent = {
  selectedStudent: SelectedStudent | null;
  setSelectedStudent: (selectedStudent: SelectedStudent | null) => void;
  clearSelectedStudent: () => void;
};

/** The child that the parent's screens are about. Only `StudentSelector` writes it. */
export const useParentStudentStore = createPersonal<ParentStudent>((set) => ({
  selectedStudent: null,
  setSelectedStudent: (selectedStudent) => set({ selectedStudent }),
  clearSelectedStudent: () => set({ selectedStudent: null }),
}));
