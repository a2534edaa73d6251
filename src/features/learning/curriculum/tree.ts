export type CurriculumNode = {
  curriculumId: string | null;
  name: string | null;
  parentId: string | null;
  isCompleted: boolean | null;
  lessonPlan: readonly unknown[] | null;
};
/** A part of a subject's curriculum: its chapters, and apart from them what belongs to those. */
export type CurriculumHeader = {
  headerId: string | null;
  header: string | null;
  parentCurriculum: readonly CurriculumNode[] | null;
  childCurriculum: readonly CurriculumNode[] | null;
};
export type TreeNode = CurriculumNode & { children?: TreeNode[] };

/**
 * The chapters with their items. An item belongs to what stands before it, and items have none of their own: what names another
 * parent is not shown.
 */
export function buildCurriculumTree({ parentCurriculum, childCurriculum }: CurriculumHeader) {
  const chapters = new Map<string, TreeNode>();
  const keep = (node: CurriculumNode) => chapters.set(node.curriculumId ?? '', { ...node });
  for (const node of parentCurriculum ?? []) keep(node);
  for (const node of childCurriculum ?? []) {
    const parent = node.parentId ? chapters.get(node.parentId) : undefined;
    if (parent) parent.children = [...(parent.children ?? []), node];
    else keep(node);
  }
  return [...chapters.values()].filter(({ parentId }) => !parentId);
}

/** A chapter and everything below it, each before what it holds. */
export const withItems = (node: TreeNode): TreeNode[] => [node, ...(node.children ?? []).flatMap(withItems)];

export const isMarked = (headers: readonly CurriculumHeader[], id: string | null) =>
  headers
    .flatMap(({ parentCurriculum, childCurriculum }) => [...(parentCurriculum ?? []), ...(childCurriculum ?? [])])
    .some((one) => one.curriculumId === id && one.isCompleted);
