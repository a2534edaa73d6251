import { useState } from 'react';
import { GET_EXAMS_BY_YEAR } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, useAsk } from '@/data/ask';

/** The examinations of the academic year, for one class or for all, and the one that is shown. Until one is chosen, that is the first. */
export function useExamOfYear(chosen: string, classId?: string) {
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const asked = useAsk({
    query: GET_EXAMS_BY_YEAR,
    variables: { year: academicYearId, ...(classId && { classId }) },
    skip: !academicYearId,
    whole: true,
  });
  const exams = asked.data?.findExamsByYear.exams ?? [];
  // A reload may put another examination first. The one on the screen then stays, although nobody has chosen it.
  const [shown, show] = useState<string | null>('');
  const known = (examId: string | null) => exams.find((one) => one.examId === examId);
  const exam = known(chosen) ?? known(shown) ?? exams[0];
  if (exam && exam.examId !== shown) show(exam.examId);
  const { error, loading, refetch } = academicYearId ? asked : year;
  const isLoading = loading && !asked.data;
  return {
    examId: exam?.examId ?? '',
    examName: exam?.examName || 'Exam',
    /** The properties of the field in which an examination is chosen. */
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
