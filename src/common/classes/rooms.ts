// The school's classes, sections and groups, as choices for filters.
import type { OperationVariables } from '@apollo/client';
import { GET_CLASS_LIST, GET_GROUP_LIST, GET_SECTION_LIST } from '@/api/principal';
import { type Question, type Received, useAsk } from '@/data/ask';
import { type Choice, choicesOf } from '@/data/choices';

/**
 * Calls the hook `useAsk`, so this and the hooks below must run on every render. A question is
 * held back with `skip`, not with a condition around the call.
 */
const useOptions = <Data, Vars extends OperationVariables>(
  question: Question<Data, Vars>,
  read: (data: Received<Data>) => Choice[] | undefined,
) => choicesOf(useAsk(question), read);
/**
 * With an empty `classId` nothing is asked, so sections and groups wait until a class is chosen.
 */
const ofClass = (classId: string) => ({ variables: { classId }, skip: !classId });

/**
 * The name comes first in each pair, and the id, which `useSections` and `useGroups` take, second.
 */
export const useClasses = () =>
  useOptions({ query: GET_CLASS_LIST }, (data) => data.classrooms.map((one) => [one.className, one.classId]));

export const useSections = (classId: string) =>
  useOptions({ query: GET_SECTION_LIST, ...ofClass(classId) }, (data) =>
    data.sectionsByClassId.map((one) => [one.sectionName, one.sectionId]),
  );

export const useGroups = (classId: string) =>
  useOptions({ query: GET_GROUP_LIST, ...ofClass(classId) }, (data) =>
    data.groupsByClassId.map((one) => [one.groupName, one.groupId]),
  );
