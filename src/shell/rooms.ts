// Classes, sections and groups as the options of filters; nothing while they are on their way.
import { GET_CLASS_LIST, GET_GROUP_LIST, GET_SECTION_LIST } from '@/api/principal';
import { useAsk } from '@/ui/data';

/**
 * Either part may be null, as the server's fields can be.
 */
type Row = readonly [label: string | null, value: string | null];

/**
 * Gives undefined while the first answer is on its way, and an empty list if loading ended without
 * data. Data that is already there wins over `loading`, so a reload doesn't empty a filter.
 */
function options<Data>(asked: { data?: Data; loading: boolean }, read: (data: Data) => Row[] | undefined) {
  if (!asked.data) return asked.loading ? undefined : [];
  return (read(asked.data) ?? []).map(([label, value]) => ({ label, value: value ?? '' }));
}
/**
 * Without a class there is nothing to ask for, so the query is skipped until an id is chosen.
 */
const ofClass = (classId: string) => ({ variables: { classId }, skip: !classId });

export const useClasses = () =>
  options(useAsk({ query: GET_CLASS_LIST }), (data) => data.classrooms?.map((one) => [one.className, one.classId]));

export const useSections = (classId: string) =>
  options(useAsk({ query: GET_SECTION_LIST, ...ofClass(classId) }), (data) =>
    data.sectionsByClassId?.map((one) => [one.sectionName, one.sectionId]),
  );

export const useGroups = (classId: string) =>
  options(useAsk({ query: GET_GROUP_LIST, ...ofClass(classId) }), (data) =>
    data.groupsByClassId?.map((one) => [one.groupName, one.groupId]),
  );
