import { useState } from 'react';
import { View } from 'react-native';
import { GET_MY_CLASS_TEACHER_ASSIGNMENT } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, refusal, useAsk } from '@/data/ask';
import { FailureLine } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { Tabs } from '@/ui/Tabs';
import { inkOf, RoleColors, Spacing } from '@/ui/tokens';
import { ResultLedger } from './ResultLedger';
import { SubjectResultLedger } from './SubjectResultLedger';

const TABS = [
  ['grade-sheet', 'Grade Sheet'],
  ['ledger', 'Subject Ledger'],
] as const;

const { primary } = RoleColors.Teacher;

/** The results that a teacher may read: of the own class, for whoever leads one, and of the own subjects. */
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
  // Once it is known what the teacher may read, no later request takes the choices off the screen.
  const [knownFor, setKnownFor] = useState('');
  if (academicYearId && !asked.loading && knownFor !== academicYearId) {
    setKnownFor(academicYearId);
    setTab('grade-sheet');
  }
  if (academicYearId ? knownFor !== academicYearId : loading)
    return <Placeholder text="Loading ledger access..." color={primary} />;

  const assignment = asked.data?.getMyClassTeacherAssignment.data;
  const isRefused = refusal(asked.error) !== undefined;
  const sheetOf = assignment?.classId && !isRefused ? assignment : undefined;
  return (
    <View style={{ flex: 1 }}>
      {sheetOf ? <Tabs tabs={TABS} value={tab} onSelect={setTab} color={inkOf(primary)} /> : null}
      {asked.failed && !isRefused ? (
        <View style={{ padding: Spacing.base, paddingBottom: 0 }}>
          <FailureLine text={`Your grade sheet could not be loaded. ${explain(asked.error)}`} onRetry={asked.refetch} />
        </View>
      ) : null}
      {sheetOf && tab === 'grade-sheet' ? (
        <ResultLedger key={academicYearId} assignment={sheetOf} />
      ) : (
        <SubjectResultLedger key={academicYearId} />
      )}
    </View>
  );
}

export const TeacherResultLedgerScreen = TeacherResultLedger;
