// The students of a grid, and the order in which they stand.
import { type Order, sortStudents } from '@/common/people/students';

/** One mark is one cell of one student. */
export const cellId = (column: string, studentId: string) => `${column} ${studentId}`;
/** What a cell that is a switch holds while it is on. */
export const SET = 'yes';

export const ORDERS: readonly { value: Order; label: string }[] = [
  { value: 'roll', label: 'Roll No' },
  { value: 'name', label: 'Name A-Z' },
];

type Name = string | null | undefined;
type Named = { firstName?: Name; lastName?: Name; rollNumber?: Name };

type SavedStudent = Named & { studentId: Name; studentName?: Name };

/** Where the school keeps only a whole name, its first word is the first name. */
export const rosterFrom = (results: readonly SavedStudent[] | null | undefined) =>
  (results ?? []).flatMap(({ studentId, studentName, firstName, lastName, rollNumber }) => {
    const [first = '', ...others] = (studentName ?? '').trim().split(/\s+/);
    return studentId
      ? [{ studentId, firstName: firstName || first, lastName: lastName || others.join(' '), rollNumber }]
      : [];
  });
export type Student = ReturnType<typeof rosterFrom>[number];

/** The grids put an empty roll number first. */
export const ordered = (students: readonly Student[], order: Order) =>
  sortStudents(students, order, (student) => student, { emptyFirst: true });
