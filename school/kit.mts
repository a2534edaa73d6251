// Small functions that the answers of all files here share.
import type { User } from './accounts.mts';
import type { Student } from './data.mts';
import { addDays, students, teachers } from './data.mts';

/**
 * What an answer may use besides its arguments: who asks, for which academic year (BS) and when, the students whom the question
 * is about, and the answers to all other questions.
 */
export type Context = { me?: User; year: number; now: Date; today: string; about: Student[]; answers: Answers };
// biome-ignore lint/suspicious/noExplicitAny: the schema has checked the arguments, and checks the answer.
export type Answers = Record<string, (args: any, context: Context) => any>;

export const fine = (message: string | null = null) => ({ success: true, message });
export const refused = (message: string) => ({ success: false, message });
export const withData = <Row,>(data: Row) => ({ ...fine(), data });
export const cut = <Row,>(rows: Row[], page = 1, limit = 10) => rows.slice((page - 1) * limit, page * limit);
export const count = <Row,>(rows: Row[], test: (row: Row) => boolean) => rows.filter(test).length;
export const percent = (part: number, whole: number) => (whole ? Math.round((1000 * part) / whole) / 10 : 0);
/** Whether one of the texts contains the searched one. An empty search fits everything. */
export const matches = (search: string | null | undefined, ...texts: (string | null)[]) =>
  !search?.trim() || texts.some((text) => text?.toLowerCase().includes(search.trim().toLowerCase()));
export const days = (first: string, last: string) =>
  Array.from({ length: Math.max(0, (Date.parse(last) - Date.parse(first)) / 86_400_000 + 1) }, (_, more) =>
    addDays(first, more),
  );

type Room = { classId?: string | null; sectionId?: string | null; groupId?: string | null };
export const studentsIn = ({ classId, sectionId, groupId }: Room) =>
  students.filter(
    (one) =>
      (!classId || one.classId === classId) &&
      (!sectionId || one.sectionId === sectionId) &&
      (!groupId || one.groupIds.includes(groupId)),
  );
export const teacher = ({ me }: Context) => teachers.find((one) => one.teacherId === me?.id);
