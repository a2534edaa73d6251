import type { ResultOf } from 'gql.tada';
import type { GET_MANAGEMENT_STAFF_LIST, GET_MANAGEMENT_TEACHER_LIST } from '@/common/documents';
import type { Received } from '@/data/ask';
import type { PageOf } from '@/data/pages';
import { contains, joinParts } from '@/ui/text';

type Text = string | null | undefined;

/** A teacher or a member of the staff, in the management's lists. */
export type Employee = {
  id: string;
  /** The ID that the school has given. */
  code: Text;
  fullName: Text;
  email: Text;
  phone: Text;
  department: Text;
  /** The classes that a teacher teaches, such as "Six B, Seven A". */
  classes?: string;
};

type Lesson = { class: Text; classId: Text; section: Text };

/** The classes of a teacher's lessons: "Six B, Seven A". */
export const classSummary = (lessons: readonly Lesson[] | null) =>
  lessons?.length
    ? joinParts(
        lessons.map((one) => joinParts([one.class || one.classId, one.section], ' ')),
        ', ',
      )
    : 'No classes assigned';

/**
 * Whether one of the texts contains what was typed. A space stands for the end of a word: "ram " finds "Ram Thapa" and "Sita Ram", and not
 * "Ramesh".
 */
export function matches({ fullName, email, phone, code, department, classes }: Employee, typed: string) {
  const texts = [fullName, email, phone, code, department, classes];
  return texts.some((text) => contains(`${text ?? ''} `, typed));
}

export const staffOf = ({
  getAllStaffs: answer,
}: Received<ResultOf<typeof GET_MANAGEMENT_STAFF_LIST>>): PageOf<Employee> => ({
  rows: answer.staffList?.map(({ staffId, customId, department, ...one }) => ({
    ...one,
    id: staffId || customId || '',
    code: customId,
    department: department?.departmentName,
  })),
  total: answer.totalStaffs,
});

export const teachersOf = ({
  getAllTeachers: answer,
}: Received<ResultOf<typeof GET_MANAGEMENT_TEACHER_LIST>>): PageOf<Employee> => ({
  rows: answer.teachers?.map(({ personalInfoId, generatedId, teacherClassAssignment, ...one }) => ({
    ...one,
    id: personalInfoId || generatedId || '',
    code: generatedId,
    classes: classSummary(teacherClassAssignment),
  })),
  total: answer.totalCount,
});
