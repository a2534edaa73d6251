// The examinations of the active academic year, for principals, administrators and teachers.

import type { TypedDocumentNode } from '@apollo/client';
import { View } from 'react-native';
import { GET_PRINCIPAL_EXAMINATIONS } from '@/api/principal';
import { GET_TEACHER_EXAMINATIONS } from '@/api/shared';
import { useCurrentAcademicYear } from '@/core/years';
import { type Answer, type Received, useAsk } from '@/data/ask';
import { Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { useScreenColors } from '@/ui/palette';
import { Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { ExaminationSummary } from './status';

type Exams = readonly ExaminationSummary[];

function useYearExams<Data>(
  query: TypedDocumentNode<Data, { academicYearId?: string | null }>,
  read: (data: Received<Data>) => Exams,
  whole?: boolean,
) {
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const asked = useAsk({ query, variables: { academicYearId }, skip: !academicYearId, whole });
  // The examinations are loaded after the academic year. Until then, the screen shows whether the year is loading or has failed.
  const answer: Answer = academicYearId ? asked : year;
  return { asked: answer, exams: asked.data && read(asked.data) };
}

export const usePrincipalExams = () =>
  useYearExams(GET_PRINCIPAL_EXAMINATIONS, (data) => data.getPrincipalExaminations);
export const useTeacherExams = (whole?: boolean) =>
  useYearExams(GET_TEACHER_EXAMINATIONS, (data) => data.getTeacherExaminations, whole);

/** Names the academic year that the screen is about. It can be changed in the settings. */
export function YearLine() {
  const { primary } = useScreenColors();
  const { academicYear } = useCurrentAcademicYear();
  return (
    <Line apart>
      <Words size="sm" strong quiet capitals>
        Academic Year
      </Words>
      <Pill text={academicYear?.academicYear || '—'} colors={[tint(primary, '14'), primary]} />
    </Line>
  );
}

/** `YearLine` with the margins that it needs above a list. */
export const YearBar = () => (
  <View style={{ padding: Spacing.base, paddingBottom: 0 }}>
    <YearLine />
  </View>
);
