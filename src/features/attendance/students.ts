import { firstText } from '@/ui/text';

type Text = string | null | undefined;
type Student = { studentFirstName?: Text; studentLastName?: Text; studentGeneratedId?: Text; studentRollNumber?: Text };

/** The student's name in a list. Without a name it is the student's ID, or else the place in the list, such as "Student 3". */
export const studentName = ({ studentFirstName, studentLastName, studentGeneratedId }: Student, index: number) =>
  firstText(`${studentFirstName ?? ''} ${studentLastName ?? ''}`.trim(), studentGeneratedId, `Student ${index + 1}`);

/** The line below the name, which tells students of the same name apart. */
export const studentRoll = ({ studentRollNumber: roll, studentGeneratedId: code }: Student) =>
  roll ? `Roll No: ${roll}` : code ? `ID: ${code}` : 'Roll No: N/A';
