// What the tabs for creating evaluations and for entering their marks share.
import type { ResultOf } from '@/api/graphql';
import { useCurrentAcademicYear } from '@/core/years';
import { type Received, useAsk } from '@/data/ask';
import type { Outcome } from '@/data/send';
import type { useRoster } from '@/data/useRoster';
import { GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE, type RESULT_V2_EVALUATIONS } from '../documents';
import { rosterFrom } from '../students';

/**
 * The whole answer to the query as the app receives it; the types below are taken from it, so they
 * follow a change of the query.
 */
export type Data = Received<ResultOf<typeof RESULT_V2_EVALUATIONS>>;
/**
 * The list can be null in the answer, so null is removed before the type of one element is taken.
 */
export type Evaluation = NonNullable<Data['resultV2Evaluations']['evaluations']>[number];
export type Evaluations = ReturnType<
  typeof useRoster<Data, { input: { academicYearId: string; evaluationType: string } }>
>;

/** The students who are in a class section now. */
export function useClassRoster(classId: string, sectionId: string) {
  const { academicYearId } = useCurrentAcademicYear();
  // The year is left out of the filters while there is none, because spreading an empty value adds
  // no key. The request doesn't wait for it: it is skipped only if the class or the section is
  // empty.
  const filters = { classIds: [classId], sectionIds: [sectionId], ...(academicYearId && { academicYearId }) };
  const asked = useAsk({
    query: GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE,
    variables: { searchQuery: '', filters },
    skip: !classId || !sectionId,
    fetchPolicy: 'no-cache',
    whole: true,
  });
  return { ...asked, students: rosterFrom(asked.data?.GetStudentListForClassSectionWise.students) };
}

export const SAVED: Outcome = { done: ['Evaluation saved'], refused: ['Unable to save evaluation'], as: 'line' };
