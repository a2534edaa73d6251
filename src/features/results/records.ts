// What students and parents read of a result, whichever way the school works it out.

import type { ResultOf } from '@/api/graphql';
import type { RESULT_V2_PARENT_LEDGER } from '@/api/parent';
import type { GET_STUDENT_RESULT_LEDGER } from '@/api/shared';
import { numberIn } from '@/core/money';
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

/** A Result V2 row with the fields of the other results added, for a student or for a parent, who read it differently. */
export function fromResultV2(row: ResultV2LedgerRow, reader: 'student' | 'parent') {
  const isStudent = reader === 'student';
  /** A student reads a missing number as 0. */
  const read = (value: Amount) => (isStudent ? (numberIn(value) ?? 0) : (value ?? null));
  return {
    ...row,
    totalMarks: read(row.totalMarks),
    percentage: read(row.percentage),
    totalGrade: row.gpaGrade,
    totalGradePoint: read(row.gpa),
    subjects: row.subjects?.map((one) => ({
      ...one,
      theoryObtainMark: read(one.theoryObtained),
      practicalObtainMark: read(one.internalObtained),
      totalMark: isStudent
        ? added(one.theoryObtained, one.attendanceMark, one.projectMark, one.internalObtained)
        : added(one.theoryObtained, one.internalObtained),
      theoryGrade: one.theoryGrade || (isStudent ? one.finalGrade : null),
      theoryGradePoint: read(isStudent ? one.theoryGradePoint || one.finalGradePoint : one.theoryGradePoint),
      practicalGrade: one.internalGrade,
      practicalGradePoint: read(one.internalGradePoint),
      totalGrade: one.finalGrade,
      totalGradePoint: one.finalGradePoint,
      theoryCreditHour: read(one.creditHour),
      practicalCreditHour: 0,
      percentage: 0,
    })),
  };
}

type Placed = { subjectOrder?: Amount; subjectName?: string | null };
/** In the school's order; one without a place in it comes first. */
export const bySubjectOrder = (one: Placed, other: Placed) => added(one.subjectOrder) - added(other.subjectOrder);
/** The same, and those of one place by name. */
export const byOrderAndName = (one: Placed, other: Placed) =>
  bySubjectOrder(one, other) || (one.subjectName ?? '').localeCompare(other.subjectName ?? '');
