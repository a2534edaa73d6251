import { latinDigits } from '@/core/money';
import { fullName } from '../words';

export type Order = 'roll' | 'name';

type Text = string | null | undefined;
type Named = { firstName?: Text; lastName?: Text; rollNumber?: Text };

const byText = new Intl.Collator();
const byName = new Intl.Collator(undefined, { sensitivity: 'base' });

/** By the numbers with which the roll numbers begin, then those without one; or by name. An empty roll number can count as 0. */
export function sortStudents<Student>(
  students: readonly Student[],
  order: Order,
  read: (student: Student) => Named,
  { emptyFirst = false } = {},
) {
  const rows = students.map((student) => {
    const named = read(student);
    const roll = latinDigits(named.rollNumber ?? '');
    const number = Number.parseInt(emptyFirst ? roll || '0' : roll, 10);
    return { student, name: fullName(named), roll, number: Number.isNaN(number) ? Number.POSITIVE_INFINITY : number };
  });
  rows.sort((one, other) => {
    if (order === 'name') return byName.compare(one.name, other.name);
    return one.number === other.number
      ? one.number === Number.POSITIVE_INFINITY
        ? byText.compare(one.roll, other.roll)
        : 0
      : one.number - other.number;
  });
  return rows.map(({ student }) => student);
}
