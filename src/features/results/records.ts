// What students and parents read of a result, whichever way the school works it out.

import type { ResultOf } from '@/api/graphql';
import type { RESULT_V2_PARENT_LEDGER } from '@/api/parent';
import type { GET_STUDENT_RESULT_LEDGER } from '@/api/shared';
import { type Amount, added } from './formats';

type Answer<Data> = NonNullable<Data>;
type Row<Ledger extends { subjects: unknown }> = Partial<Omit<Ledger, 'subjects'>>;
type Subject<Ledger extends { subjects: readonly unknown[] | null }> = Partial<Answer<Ledger['subjects']>[number]>;

type Ledger = Answer<Answer<ResultOf<typeof GET_STUDENT_RESULT_LEDGER>['resultLedgerStudent']>['ledger']>;
type LedgerV2 = Answer<Answer<ResultOf<typeof RESULT_V2_PARENT_LEDGER>['resultV2ParentLedger']>['ledger']>[number];

export type SubjectResult = Subject<Ledger>;
export type ResultLedgerRow = Row<Ledger> & { subjects?: readonly SubjectResult[] | null };
/** Result V2 has marks for attendance and projects beside the written ones. Students get fewer fields of it than parents. */
export type ResultV2SubjectResult = Subject<LedgerV2>;
export type ResultV2LedgerRow = Row<LedgerV2> & { subjects?: readonly ResultV2SubjectResult[] | null };

/**
 * A Result V2 row with the fields of the other results added. What the school doesn't send, such as the percentage of a subject, stays
 * away. Students get no grade point for the theory alone, and read that of the subject.
 */
export function fromResultV2(row: ResultV2LedgerRow, reader: 'student' | 'parent') {
  const isStudent = reader === 'student';
  return {
    ...row,
    totalGrade: row.gpaGrade,
    totalGradePoint: row.gpa,
    subjects: row.subjects?.map((one) => ({
      ...one,
      theoryObtainMark: one.theoryObtained,
      practicalObtainMark: one.internalObtained,
      // Attendance and projects are part of the internal mark.
      totalMark:
        one.theoryObtained == null && one.internalObtained == null
          ? null
          : added(one.theoryObtained, one.internalObtained),
      theoryGrade: one.theoryGrade || (isStudent ? one.finalGrade : null),
      theoryGradePoint: one.theoryGradePoint || (isStudent ? one.finalGradePoint : null),
      practicalGrade: one.internalGrade,
      practicalGradePoint: one.internalGradePoint,
      totalGrade: one.finalGrade,
      totalGradePoint: one.finalGradePoint,
      theoryCreditHour: one.creditHour,
    })),
  };
}

type Placed = { subjectOrder?: Amount; subjectName?: string | null };
/** In the school's order; one without a place in it comes first. */
export const bySubjectOrder = (one: Placed, other: Placed) => added(one.subjectOrder) - added(other.subjectOrder);
/** The same, and those of one place by name. */
export const byOrderAndName = (one: Placed, other: Placed) =>
  bySubjectOrder(one, other) || (one.subjectName ?? '').localeCompare(other.subjectName ?? '');
