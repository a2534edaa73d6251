import { useState } from 'react';
import { View } from 'react-native';
import { GET_MY_CLASS_TEACHER_ASSIGNMENT } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, refusal, useAsk } from '@/data/ask';
import { FailureLine } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ScreenColors } from '@/ui/palette';
import { Tabs } from '@/ui/Tabs';
import { RoleColors, Spacing, Tones, Vivid } from '@/ui/tokens';
import { ResultLedger } from './ResultLedger';
import { SubjectResultLedger } from './SubjectResultLedger';

const TABS = [
  ['grade-sheet', 'Grade Sheet'],
  ['ledger', 'Subject Ledger'],
] as const;

/** The colours of the grade sheet (indigo) and of the subject ledger (sky). */
const INDIGO = { ...RoleColors.Teacher, primary: Vivid.indigo };
const SKY = { ...RoleColors.Teacher, primary: Tones.sky.icon };

/** The results that a teacher may read: those in the teacher's subjects, and for class teachers also the grade sheet of their class. */
export function TeacherResultLedger() {
  const { academicYearId, loading } = useCurrentAcademicYear();
  const asked = useAsk({
    query: GET_MY_CLASS_TEACHER_ASSIGNMENT,
    variables: { academicYearId },
    skip: !academicYearId,
    fetchPolicy: 'network-only',
    whole: true,
  });
  const [tab, setTab] = useState<(typeof TABS)[number][0]>('grade-sheet');
  // The academic year for which the app knows whether the teacher has a class. Until then the screen shows a spinner.
  const [knownFor, setKnownFor] = useState('');
  if (academicYearId && !asked.loading && knownFor !== academicYearId) {
    setKnownFor(academicYearId);
    setTab('grade-sheet');
  }
  if (academicYearId ? knownFor !== academicYearId : loading) return <Placeholder text="Loading ledger access..." />;

  const assignment = asked.data?.getMyClassTeacherAssignment.data;
  const isRefused = refusal(asked.error) !== undefined;
  const sheetOf = assignment?.classId && !isRefused ? assignment : undefined;
  return (
    <View style={{ flex: 1 }}>
      {sheetOf ? <Tabs tabs={TABS} value={tab} onSelect={setTab} /> : null}
      {asked.failed && !isRefused ? (
        <View style={{ padding: Spacing.base, paddingBottom: 0 }}>
          <FailureLine text={`Your grade sheet could not be loaded. ${explain(asked.error)}`} onRetry={asked.refetch} />
        </View>
      ) : null}
      {sheetOf && tab === 'grade-sheet' ? (
        <ScreenColors value={INDIGO}>
          <ResultLedger key={academicYearId} assignment={sheetOf} />
        </ScreenColors>
      ) : (
        <ScreenColors value={SKY}>
          <SubjectResultLedger key={academicYearId} />
        </ScreenColors>
      )}
    </View>
  );
}

export const TeacherResultLedgerScreen = TeacherResultLedger;
