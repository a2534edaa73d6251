import { latinDigits } from '@/core/money';
import { firstText } from '@/ui/text';
import { groupsOf, type Student } from './student';

const TEXTS = ['firstName', 'lastName', 'phone', 'rollNumber'] as const;
type Texts = Record<(typeof TEXTS)[number], string>;
type Room = { classId: string; sectionId: string; groupIds: string[] };

/**
 * What the user has changed of a record, and nothing else: the record itself may still become another one. A section and a group
 * belong to their class.
 */
export type Changes = Partial<Texts> & { room?: Pick<Room, 'classId'> & Partial<Room>; moved?: boolean };

const textsOf = (student: Student) => Object.fromEntries(TEXTS.map((name) => [name, student[name] ?? ''])) as Texts;

/** Where the form begins. */
export const beginOf = (student: Student): Texts & Changes => ({
  ...textsOf(student),
  room: undefined,
  moved: undefined,
});

/** What the form has changed since then. */
export const changesIn = (form: Texts & Changes, begun: Texts & Changes): Changes =>
  Object.fromEntries(Object.entries(form).filter(([name, value]) => value !== begun[name as keyof Changes]));

const roomOf = (student: Student): Room => ({
  classId: student.studentClass?.classId ?? '',
  sectionId: student.studentSection?.sectionId ?? '',
  groupIds: groupsOf(student).flatMap((one) => one.groupId ?? []),
});

/** Whether the chosen section or group is one of a class that the student has left meanwhile. */
export const isOutdated = (student: Student, { room, moved }: Changes) =>
  room !== undefined && !moved && room.classId !== roomOf(student).classId;

/** The record with the user's changes laid over it: what the form shows and what is saved. */
export function withChanges(student: Student, changes: Changes): Texts & Room {
  const { room, moved, ...texts } = changes;
  return { ...textsOf(student), ...texts, ...roomOf(student), ...(isOutdated(student, changes) ? {} : room) };
}

/** Another section or group of the class that the form shows. */
export const inRoom = (changes: Changes, classId: string, chosen: Partial<Room>): Changes => ({
  ...changes,
  room: { ...(changes.room?.classId === classId ? changes.room : {}), ...chosen, classId },
});

export const inClass = (changes: Changes, classId: string): Changes => ({
  ...changes,
  moved: true,
  room: { classId, sectionId: '', groupIds: [] },
});

/** What the server takes. A student stays in all groups while the user leaves them alone. */
export function inputOf(student: Student, changes: Changes) {
  const { groupIds, classId, sectionId, ...texts } = withChanges(student, changes);
  return {
    studentId: student.studentId ?? '',
    firstName: texts.firstName.trim(),
    lastName: texts.lastName.trim(),
    phone: latinDigits(texts.phone).trim(),
    classId,
    sectionId,
    groupId: groupIds,
    rollNumber: latinDigits(texts.rollNumber).trim(),
    emisCode: '',
    registrationNumber: '',
    symbolNumber: '',
  };
}

/** What keeps the form from being saved. */
export function missingIn({ firstName, lastName, classId, sectionId }: Texts & Room) {
  if (!firstText(firstName) || !firstText(lastName)) return 'First name and last name are required.';
  return classId && sectionId ? '' : 'Class and section are required.';
}
