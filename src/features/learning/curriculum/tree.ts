export type CurriculumNode = {
  curriculumId: string | null;
  name: string | null;
  parentId: string | null;
  isCompleted: boolean | null;
  lessonPlan: readonly unknown[] | null;
};
/** A part of a subject's curriculum. `parentCurriculum` holds its chapters, and `childCurriculum` the items of those chapters. */
export type CurriculumHeader = {
  headerId: string | null;
  header: string | null;
  parentCurriculum: readonly CurriculumNode[] | null;
  childCurriculum: readonly CurriculumNode[] | null;
};
export type TreeNode = CurriculumNode & { children?: TreeNode[] };

/**
 * Gives the chapters with their items below them. There are only these two levels: an item whose parent is another item, or comes after it
 * in the list, is left out. An item without a parent counts as a chapter.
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

/** A chapter followed by its items. */
export const withItems = (node: TreeNode): TreeNode[] => [node, ...(node.children ?? []).flatMap(withItems)];
