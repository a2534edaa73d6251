import { firstText } from '@/ui/text';

type Text = string | null | undefined;
type Student = { studentFirstName?: Text; studentLastName?: Text; studentGeneratedId?: Text };

/** What a row calls its student: the name, else the code of the school, else the place in the list. */
export const studentName = ({ studentFirstName, studentLastName, studentGeneratedId }: Student, index: number) =>
  firstText(`${studentFirstName ?? ''} ${studentLastName ?? ''}`.trim(), studentGeneratedId, `Student ${index + 1}`);
