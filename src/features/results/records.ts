// The types of results, and the order of their subjects. Examinations with Result V2 have other fields, which `fromResultV2` converts.

import type { ResultOf } from '@/api/graphql';
import type { RESULT_V2_PARENT_LEDGER } from '@/api/parent';
import type { GET_STUDENT_RESULT_LEDGER } from '@/api/shared';
import { type Amount, addUp } from './formats';

type Answer<Data> = NonNullable<Data>;
type Row<Ledger extends { subjects: unknown }> = Partial<Omit<Ledger, 'subjects'>>;
type Subject<Ledger extends { subjects: readonly unknown[] | null }> = Partial<Answer<Ledger['subjects']>[number]>;

type Ledger = Answer<Answer<ResultOf<typeof GET_STUDENT_RESULT_LEDGER>['resultLedgerStudent']>['ledger']>;
type LedgerV2 = Answer<Answer<ResultOf<typeof RESULT_V2_PARENT_LEDGER>['resultV2ParentLedger']>['ledger']>[number];

export type SubjectResult = Subject<Ledger>;
export type ResultLedgerRow = Row<Ledger> & { subjects?: readonly SubjectResult[] | null };
/** Result V2 also has marks for attendance and projects. The school sends fewer fields to students than to parents. */
export type ResultV2SubjectResult = Subject<LedgerV2>;
export type ResultV2LedgerRow = Row<LedgerV2> & { subjects?: readonly ResultV2SubjectResult[] | null };

/**
 * Adds the fields of the other results to a Result V2 row, so that the same screens can show it. Fields that the school doesn't send, such
 * as the percentage of a subject, stay undefined. If a student gets no grade or grade point for the theory, that of the whole subject
 * is shown there.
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
      // The marks for attendance and projects are not added, since the internal mark contains them.
      totalMark:
        one.theoryObtained == null && one.internalObtained == null
          ? null
          : addUp(one.theoryObtained, one.internalObtained),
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
/** Sorts subjects in the school's order. A subject without a place in it comes first. */
export const bySubjectOrder = (one: Placed, other: Placed) => addUp(one.subjectOrder) - addUp(other.subjectOrder);
/** Sorts subjects in the school's order, and by name if they have the same place in it. */
export const byOrderAndName = (one: Placed, other: Placed) =>
  bySubjectOrder(one, other) || (one.subjectName ?? '').localeCompare(other.subjectName ?? '');
