// Classes, sections and groups, as filters take them.
import type { OperationVariables } from '@apollo/client';
import { GET_CLASS_LIST, GET_GROUP_LIST, GET_SECTION_LIST } from '@/api/principal';
import { type Asked, explain, type Question, useAsk } from '@/data/ask';

type Row = readonly [label: string | null, value: string | null];

/** How the question for choices is doing. No choices beside an error don't mean that there are none. */
export const listState = ({ data, error, failed, loading, refetch }: Asked, known = data !== undefined) => ({
  isLoading: loading && !data,
  error: failed || (error && !known) ? explain(error) : undefined,
  onRetry: refetch,
});

/** What a filter or a row of chips needs to know of its choices: those there are, and why there are none. */
export function choicesOf<Data>(asked: Asked<Data>, read: (data: Data) => readonly Row[] | undefined) {
  const items = ((asked.data && read(asked.data)) ?? []).map(([label, value]) => ({ label, value: value ?? '' }));
  return { items, ...listState(asked, items.length > 0) };
}

/** Of a filter whose first choice takes everything, as `CustomDropdown` takes them. */
export const orAll = ({ items, ...asked }: ReturnType<typeof choicesOf>, all = 'All') => ({
  options: [{ label: all, value: '' }, ...items],
  enabled: items.length > 0,
  ...asked,
});

const useOptions = <Data, Vars extends OperationVariables>(
  question: Question<Data, Vars>,
  read: (data: Data) => Row[] | undefined,
) => choicesOf(useAsk(question), read);
const ofClass = (classId: string) => ({ variables: { classId }, skip: !classId });

export const useClasses = () =>
  useOptions({ query: GET_CLASS_LIST }, (data) => data.classrooms?.map((one) => [one.className, one.classId]));

export const useSections = (classId: string) =>
  useOptions({ query: GET_SECTION_LIST, ...ofClass(classId) }, (data) =>
    data.sectionsByClassId?.map((one) => [one.sectionName, one.sectionId]),
  );

export const useGroups = (classId: string) =>
  useOptions({ query: GET_GROUP_LIST, ...ofClass(classId) }, (data) =>
    data.groupsByClassId?.map((one) => [one.groupName, one.groupId]),
  );
