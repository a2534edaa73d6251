import { firstText } from '@/ui/text';

type Text = string | null | undefined;
type Student = { studentFirstName?: Text; studentLastName?: Text; studentGeneratedId?: Text; studentRollNumber?: Text };

/** What a row calls its student: the name, else the code of the school, else the place in the list. */
export const studentName = ({ studentFirstName, studentLastName, studentGeneratedId }: Student, index: number) =>
  firstText(`${studentFirstName ?? ''} ${studentLastName ?? ''}`.trim(), studentGeneratedId, `Student ${index + 1}`);

/** What tells namesakes apart. */
export const studentRoll = ({ studentRollNumber: roll, studentGeneratedId: code }: Student) =>
  roll ? `Roll No: ${roll}` : code ? `ID: ${code}` : 'Roll No: N/A';
