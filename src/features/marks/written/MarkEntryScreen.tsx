import { useLocalSearchParams } from 'expo-router';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { StudentMarkEntry } from './StudentMarkEntry';

const PARAMETERS = [
  'examId',
  'examName',
  'classId',
  'className',
  'sectionId',
  'sectionName',
  'subjectId',
  'subjectName',
] as const;

/** The grid of the selection with which it was opened, in the active year. */
export function MarkEntryScreen() {
  usePageTitle('Mark Entry');
  const parameters = useLocalSearchParams<Record<string, string>>();
  const given = PARAMETERS.map((name) => [name, parameters[name] ?? '']);
  const selection: Record<(typeof PARAMETERS)[number], string> = Object.fromEntries(given);
  return (
    <Answered asked={useCurrentAcademicYear()}>
      {(id) => (
        <StudentMarkEntry {...selection} academicYearId={id} resultV2Enabled={parameters.resultV2Enabled === 'true'} />
      )}
    </Answered>
  );
}
