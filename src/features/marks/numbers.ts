// How typed marks are read. Their cells keep the text as it is typed: a caret jumps in one that changes.
import { fullName } from '@/common/words';
import { typedMark } from '@/core/money';
import type { useRegister } from '@/data/register';
import { tell } from '@/ui/dialogs';
import { SET, type Student } from './students';

/** A mark as the server writes it: "०७,५" is "7.5". A text that is no number stays one. */
export const asWritten = (text: string) => String(typedMark(text) ?? text.trim());

/** How the cells of a mark and of an absence go out: who was absent has no mark, and nobody more than the full mark. */
export const markOrAbsence = (most: number) => (text: string, id: string, markOf: (id: string) => string) => {
  if (!id.startsWith('mark ')) return text;
  if (markOf(id.replace('mark', 'absent')) === SET) return '';
  const mark = typedMark(text);
  return mark === undefined ? text.trim() : String(Math.min(mark, most));
};

type Typed = Pick<ReturnType<typeof useRegister<never, string>>, 'saving' | 'seek'>;

/** Whether all that is typed are marks. Else the person reads what is none, and the first comes into sight. */
export function areMarks({ saving, seek }: Typed, students: readonly Student[]) {
  const others = [...saving().marks].filter(
    ([id, text]) => text && !id.startsWith('absent ') && !((typedMark(text) ?? -1) >= 0),
  );
  if (!others.length) return true;
  const lines = others.map(([id, text]) => {
    const student = students.find(({ studentId }) => id.endsWith(` ${studentId}`));
    return `${student ? fullName(student) : ''}: ${text}`;
  });
  seek(others.map(([id]) => id));
  void tell('Some entries are not marks', lines.join('\n'));
  return false;
}
