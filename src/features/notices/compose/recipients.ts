export type Recipient = { classId: string; className: string; sectionId: string; sectionName: string };

/** The added sections, and the chosen section, which counts even if "Add" was not pressed. */
export const withChosen = (recipients: readonly Recipient[], chosen: Recipient | undefined) => {
  const isThere = ({ classId, sectionId }: Recipient) => classId === chosen?.classId && sectionId === chosen.sectionId;
  return chosen && !recipients.some(isThere) ? [...recipients, chosen] : recipients;
};

/** The sections of each class as the JSON text that the server takes: '{"class id":["section id"]}'. */
export function buildClassSectionMap(recipients: readonly Recipient[]) {
  const sections = new Map<string, Set<string>>();
  for (const { classId, sectionId } of recipients)
    sections.set(classId, (sections.get(classId) ?? new Set()).add(sectionId));
  return JSON.stringify(Object.fromEntries([...sections].map(([classId, ids]) => [classId, [...ids]])));
}
