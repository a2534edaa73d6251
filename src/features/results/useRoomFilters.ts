import { GET_CLASS_LIST, GET_SECTION_LIST } from '@/api/principal';
import { type Asked, explain, useAsk } from '@/ui/data';
import type { DropdownOption } from '@/ui/Select';
import { RoleColors } from '@/ui/tokens';

/** The choices of a filter whose first one takes everything. */
const filter = (asked: Asked, first: string, items: readonly DropdownOption[] | undefined) => ({
  options: [{ label: first, value: '' }, ...(items ?? [])],
  enabled: Boolean(items?.length),
  isLoading: asked.loading && !items,
  ...(asked.failed && { error: explain(asked.error), onRetry: asked.refetch }),
  color: RoleColors.Principal.primary,
});

/** The classes of the school and the sections of one, for two filters beside one another. */
export function useRoomFilters(classId: string, everyClass: string, everySection: string) {
  const classes = useAsk({ query: GET_CLASS_LIST, whole: true });
  const sections = useAsk({ query: GET_SECTION_LIST, variables: { classId }, skip: !classId, whole: true });
  const classItems = classes.data?.classrooms?.map((one) => ({ label: one.className, value: one.classId ?? '' }));
  const sectionItems = sections.data?.sectionsByClassId?.map((one) => ({
    label: one.sectionName,
    value: one.sectionId ?? '',
  }));
  return [filter(classes, everyClass, classItems), filter(sections, everySection, sectionItems)] as const;
}
