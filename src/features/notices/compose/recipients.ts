export type Recipient = { classId: string; className: string; sectionId: string; sectionName: string };

export const nameOf = ({ className, sectionName }: Recipient) => `${className} - ${sectionName}`;
export const isAmong = (recipients: readonly Recipient[], { classId, sectionId }: Recipient) =>
  recipients.some((one) => one.classId === classId && one.sectionId === sectionId);

/** The sections of each class as the JSON text that the server takes: '{"class id":["section id"]}'. */
export function buildClassSectionMap(recipients: readonly Recipient[]) {
  const sections = new Map<string, Set<string>>();
  for (const { classId, sectionId } of recipients)
    sections.set(classId, (sections.get(classId) ?? new Set()).add(sectionId));
  return JSON.stringify(Object.fromEntries([...sections].map(([classId, ids]) => [classId, [...ids]])));
}
