// The students of a grid, and the order in which they stand.

/** One mark is one cell of one student. */
export const cellId = (column: string, studentId: string) => `${column} ${studentId}`;
/** What a cell that is a switch holds while it is on. */
export const SET = 'yes';

export type Order = 'roll' | 'name';
export const ORDERS: readonly { value: Order; label: string }[] = [
  { value: 'roll', label: 'Roll No' },
  { value: 'name', label: 'Name A-Z' },
];

type Name = string | null | undefined;
export type Named = { firstName?: Name; lastName?: Name; rollNumber?: Name };

export const fullName = ({ firstName, lastName }: Named) => `${firstName ?? ''} ${lastName ?? ''}`.trim();

const byText = new Intl.Collator();
const byName = new Intl.Collator(undefined, { sensitivity: 'base' });

/** By the numbers with which the roll numbers begin, and by their texts where one has none; or by name. */
export function sortStudents<Student extends Named>(students: readonly Student[], order: Order) {
  const rows = students.map((student) => {
    const roll = student.rollNumber ?? '';
    return { student, roll, name: fullName(student), number: Number.parseInt(roll, 10) || 0 };
  });
  rows.sort((one, other) =>
    order === 'name'
      ? byName.compare(one.name, other.name)
      : one.number && other.number
        ? one.number - other.number
        : byText.compare(one.roll, other.roll),
  );
  return rows.map(({ student }) => student);
}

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
