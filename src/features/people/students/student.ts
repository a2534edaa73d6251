import type { ResultOf } from '@/api/graphql';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import type { SEARCH_STUDENT_PROFILE } from '../documents';

/** A student as the lists and the searches of the office know it. */
export type Student = NonNullable<ResultOf<typeof SEARCH_STUDENT_PROFILE>['searchStudentProfile']>[number];

/** The server writes one group as a record or as a list of one. */
export const groupsOf = ({ studentGroup }: Student) => [studentGroup ?? []].flat();

export const openStudent = (student: Student) =>
  openRoute('/(principalScreen)/studentList/[id]', { id: student.studentId ?? '', details: recordParam(student) });
