export type Recipient = { classId: string; className: string; sectionId: string; sectionName: string };

export const sameRoom = (one: Recipient, other: Recipient) =>
  one.classId === other.classId && one.sectionId === other.sectionId;

/** The class ids, each with the list of its section ids, as one JSON text. */
export function buildClassSectionMap(recipients: readonly Recipient[]) {
  const sections = new Map<string, Set<string>>();
  for (const { classId, sectionId } of recipients)
    sections.set(classId, (sections.get(classId) ?? new Set()).add(sectionId));
  return JSON.stringify(Object.fromEntries([...sections].map(([classId, ids]) => [classId, [...ids]])));
}
