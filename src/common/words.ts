// How names of people and classes, and the age of notices, are written.
import { readInstant } from '@/core/schoolTime';
import { joinParts } from '@/ui/text';

type Text = string | null | undefined;

export const fullName = ({ firstName, lastName }: { firstName?: Text; lastName?: Text }) =>
  joinParts([firstName, lastName], ' ').trim();

/** Turns "5" into "Class 5". Some schools have the word in the name already. */
export const classLabel = (name: Text) => (name && !/^class\b/i.test(name) ? `Class ${name}` : (name ?? ''));

const AGES = [
  [1440, 'd'],
  [60, 'h'],
  [1, 'm'],
] as const;

/** "5m ago", "3h ago" or "2d ago", in whole units; nothing without a readable time. */
export function noticeAge(createdAt: Text | number | Date, now: Date) {
  const created = readInstant(createdAt);
  if (!created) return '';
  const elapsed = (now.getTime() - created.getTime()) / 60_000;
  // A notice seems to come from the future when the phone's clock is behind the server's.
  const minutes = Math.max(0, Math.floor(elapsed));
  const [size, unit] = AGES.find(([size]) => minutes >= size) ?? [1, 'm'];
  return `${Math.floor(minutes / size)}${unit} ago`;
}
