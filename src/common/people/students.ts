import { latinDigits } from '@/ui/text';
import { fullName } from '../words';

export type Order = 'roll' | 'name';

type Text = string | null | undefined;
type Named = { firstName?: Text; lastName?: Text; rollNumber?: Text };

const byText = new Intl.Collator();
const byName = new Intl.Collator(undefined, { sensitivity: 'base' });

/**
 * Sorts students by name, or by the number with which their roll number begins ("12A" counts as 12). Students without such a number come
 * last, unless an empty roll number counts as 0.
 */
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
    if (one.number !== other.number) return one.number - other.number;
    return one.number === Number.POSITIVE_INFINITY ? byText.compare(one.roll, other.roll) : 0;
  });
  return rows.map(({ student }) => student);
}
