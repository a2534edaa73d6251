export type Recipient = { classId: string; className: string; sectionId: string; sectionName: string };

/** The last choice is among them before it is added, and gives way to the next one. */
export const withChosen = (recipients: readonly Recipient[], chosen: Recipient | undefined) => {
  const isThere = ({ classId, sectionId }: Recipient) => classId === chosen?.classId && sectionId === chosen.sectionId;
  return chosen && !recipients.some(isThere) ? [...recipients, chosen] : recipients;
};

/** The class ids, each with the list of its section ids, as one JSON text. */
export function buildClassSectionMap(recipients: readonly Recipient[]) {
  const sections = new Map<string, Set<string>>();
  for (const { classId, sectionId } of recipients)
    sections.set(classId, (sections.get(classId) ?? new Set()).add(sectionId));
  return JSON.stringify(Object.fromEntries([...sections].map(([classId, ids]) => [classId, [...ids]])));
}
