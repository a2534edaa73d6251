import { firstText, latinDigits } from '@/ui/text';
import { groupsOf, type Student } from './student';

const TEXTS = ['firstName', 'lastName', 'phone', 'rollNumber'] as const;
type Texts = Record<(typeof TEXTS)[number], string>;
type Room = { classId: string; sectionId: string; groupIds: string[] };

/**
 * Only the fields that the person has changed, since somebody else may correct the others meanwhile. `room` is the chosen class with its
 * section and group; `moved` says that the person has chosen another class.
 */
export type Changes = Partial<Texts> & { room?: Pick<Room, 'classId'> & Partial<Room>; moved?: boolean };

const textsOf = (student: Student) => Object.fromEntries(TEXTS.map((name) => [name, student[name] ?? ''])) as Texts;

/** The form's values when it is opened. */
export const beginOf = (student: Student): Texts & Changes => ({
  ...textsOf(student),
  room: undefined,
  moved: undefined,
});

/** The fields that differ from the form's first values. */
export const changesIn = (form: Texts & Changes, begun: Texts & Changes): Changes =>
  Object.fromEntries(Object.entries(form).filter(([name, value]) => value !== begun[name as keyof Changes]));

export const roomOf = (student: Student): Room => ({
  classId: student.studentClass?.classId ?? '',
  sectionId: student.studentSection?.sectionId ?? '',
  groupIds: groupsOf(student).flatMap((one) => one.groupId ?? []),
});

/** Whether the chosen section or group belongs to a class that the student has left meanwhile. */
export const isOutdated = (student: Student, { room, moved }: Changes) =>
  room !== undefined && !moved && room.classId !== roomOf(student).classId;

/** The record with the person's changes: what the form shows, and what is saved. */
export function withChanges(student: Student, changes: Changes): Texts & Room {
  const { room, moved, ...texts } = changes;
  return { ...textsOf(student), ...texts, ...roomOf(student), ...(isOutdated(student, changes) ? {} : room) };
}

/** Sets another section or group in the class that the form shows. */
export const inRoom = (changes: Changes, classId: string, chosen: Partial<Room>): Changes => ({
  ...changes,
  room: { ...(changes.room?.classId === classId ? changes.room : {}), ...chosen, classId },
});

export const inClass = (changes: Changes, classId: string): Changes => ({
  ...changes,
  moved: true,
  room: { classId, sectionId: '', groupIds: [] },
});

/** The message to the server. A student in several groups stays in all of them, unless the person has chosen a group. */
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

/** The message about what is missing; an empty text when the form can be saved. */
export function missingIn({ firstName, lastName, classId, sectionId }: Texts & Room) {
  if (!firstText(firstName) || !firstText(lastName)) return 'First name and last name are required.';
  return classId && sectionId ? '' : 'Class and section are required.';
}
