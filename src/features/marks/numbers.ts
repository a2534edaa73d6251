// Reads typed marks. A cell keeps its text as it was typed: if the app changed it, the caret would jump.
import { fullName } from '@/common/words';
import { typedMark } from '@/core/money';
import type { useRegister } from '@/data/register';
import { tell } from '@/ui/dialogs';
import { type Student, SWITCHED_ON } from './students';

/** Writes a typed mark as the server does: "०७,५" becomes "7.5". A text that is no mark, such as "AB", stays as it is. */
export const asWritten = (text: string) => String(typedMark(text) ?? text.trim());

/**
 * Makes the function `asSent` for a register that holds marks and absences. An absent student's mark is sent as an empty text, and a mark
 * that is too high is sent as the full mark.
 */
export const markOrAbsence = (fullMark: number) => (text: string, id: string, markOf: (id: string) => string) => {
  if (!id.startsWith('mark ')) return text;
  if (markOf(id.replace('mark', 'absent')) === SWITCHED_ON) return '';
  const mark = typedMark(text);
  return mark === undefined ? text.trim() : String(Math.min(mark, fullMark));
};

type Typed = Pick<ReturnType<typeof useRegister<never, string>>, 'saving' | 'seek'>;

/** Whether all typed texts are marks. If not, a message lists those that aren't, and the grid scrolls to the first of them. */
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
