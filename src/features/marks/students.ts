// The students of a grid, their order, and the ids of their cells.
import { type Order, sortStudents } from '@/common/people/students';

/** The id of a student's cell in one column, such as "theory 123". The register stores each mark under the id of its cell. */
export const cellId = (column: string, studentId: string) => `${column} ${studentId}`;
/** The text in the register for a switch that is on, such as the one for absence. A switch that is off has an empty text. */
export const SWITCHED_ON = 'yes';

export const ORDERS: readonly { value: Order; label: string }[] = [
  { value: 'roll', label: 'Roll No' },
  { value: 'name', label: 'Name A-Z' },
];

type Name = string | null | undefined;
type Named = { firstName?: Name; lastName?: Name; rollNumber?: Name };

type SavedStudent = Named & { studentId: Name; studentName?: Name };

/**
 * Reads the students from a list of students or results, each once. If the school sends only a whole name, its first word is the first
 * name.
 */
export function rosterFrom(results: readonly SavedStudent[] | null | undefined) {
  const students = (results ?? []).flatMap(({ studentId, studentName, firstName, lastName, rollNumber }) => {
    const [first = '', ...others] = (studentName ?? '').trim().split(/\s+/);
    return studentId
      ? [{ studentId, firstName: firstName || first, lastName: lastName || others.join(' '), rollNumber }]
      : [];
  });
  return [...new Map(students.map((one) => [one.studentId, one])).values()];
}
export type Student = ReturnType<typeof rosterFrom>[number];

/** Sorts students for a grid. If the order is by roll number, students without a number come first. */
export const ordered = (students: readonly Student[], order: Order) =>
  sortStudents(students, order, (student) => student, { emptyFirst: true });
