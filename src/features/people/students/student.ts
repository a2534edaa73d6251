import type { ResultOf } from '@/api/graphql';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import type { SEARCH_STUDENT_PROFILE } from '../documents';

/** A student in the lists and searches of the office. */
export type Student = NonNullable<ResultOf<typeof SEARCH_STUDENT_PROFILE>['searchStudentProfile']>[number];

/** The student's groups. The server sends a single group as a record or as a list. */
export const groupsOf = ({ studentGroup }: Student) => [studentGroup ?? []].flat();

export const openStudent = (student: Student) =>
  openRoute('/(principalScreen)/studentList/[id]', { id: student.studentId ?? '', details: recordParam(student) });
