import { useState } from 'react';
import { GET_EXAMS_BY_YEAR } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, useAsk } from '@/data/ask';

/** The examinations of the year, of one class or of all. The first one stands until another one is chosen. */
export function useExamOfYear(chosen: string, classId?: string) {
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const asked = useAsk({
    query: GET_EXAMS_BY_YEAR,
    variables: { year: academicYearId, ...(classId && { classId }) },
    skip: !academicYearId,
    whole: true,
  });
  const exams = asked.data?.findExamsByYear.exams ?? [];
  // A longer list, which may come at any time, doesn't lead away from the exam on display.
  const [shown, show] = useState<string | null>('');
  const known = (examId: string | null) => exams.find((one) => one.examId === examId);
  const exam = known(chosen) ?? known(shown) ?? exams[0];
  if (exam && exam.examId !== shown) show(exam.examId);
  const { error, loading, refetch } = academicYearId ? asked : year;
  const isLoading = loading && !asked.data;
  return {
    examId: exam?.examId ?? '',
    examName: exam?.examName || 'Exam',
    /** Of the field to choose one. */
    choice: {
      value: exam?.examId,
      items: exams.map((one) => ({ label: one.examName, value: one.examId ?? '' })),
      isLoading,
      isDisabled: !exams.length,
      ...(error && !exams.length && !isLoading && { error: explain(error), onRetry: refetch }),
    },
    isNone: !isLoading && !exams.length && !error,
  };
}
