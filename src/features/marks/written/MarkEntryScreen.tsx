/*
 * Turns the address of the mark entry screen into the props of `StudentMarkEntry`. The ids come
 * from the route and the academic year from the current-year query. If the names came along with
 * the navigation, the grid is drawn at once; otherwise `LinkedGrid` looks them up by id first.
 */
import { useLocalSearchParams } from 'expo-router';
import type { ComponentProps } from 'react';
import { labelOf, useTeachingChoices } from '@/common/exams/teachingChoices';
import { useRecordParam } from '@/core/recordParam';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered, Waiting } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Colors } from '@/ui/tokens';
import { StudentMarkEntry } from './StudentMarkEntry';

/**
 * Together `Names` and `Grid` cover the props of `StudentMarkEntry`. A required prop added there
 * lands in `Grid`, and the compiler then asks for it here.
 */
type Names = Pick<ComponentProps<typeof StudentMarkEntry>, 'examName' | 'className' | 'sectionName' | 'subjectName'>;
type Grid = Omit<ComponentProps<typeof StudentMarkEntry>, keyof Names>;

/** The marks of the class section and subject in the address, in the current academic year. */
export function MarkEntryScreen() {
  usePageTitle('Mark Entry');
  const parameters = useLocalSearchParams<Record<string, string>>();
  const { examId = '', classId = '', sectionId = '', subjectId = '' } = parameters;
  const names = useRecordParam<Names>('names');
  return (
    <Answered asked={useCurrentAcademicYear()}>
      {(academicYearId) => {
        const ids = { academicYearId, examId, classId, sectionId, subjectId };
        // Route parameters are text, so only the exact word "true" switches this on; "1" or a
        // missing parameter gives false.
        const grid = { ...ids, resultV2Enabled: parameters.resultV2Enabled === 'true' };
        return names ? <StudentMarkEntry {...names} {...grid} /> : <LinkedGrid {...grid} />;
      }}
    </Answered>
  );
}

/** The grid after a link was opened. A link contains only ids, so the names are loaded before any mark can be entered. */
function LinkedGrid(grid: Grid) {
  const chosen = { exam: grid.examId, class: grid.classId, section: grid.sectionId, subject: grid.subjectId };
  const choices = useTeachingChoices('exam', chosen);
  const all = [choices.exam, choices.class, choices.section, choices.subject];
  // Errors are looked for before loading, so one failed list offers its retry even while another
  // is still on its way.
  const failed = all.find((one) => one.error);
  if (failed) return <ErrorScreen text={failed.error} onRetry={failed.onRetry} />;
  if (all.some((one) => one.isLoading)) return <Waiting color={Colors.primary} />;
  return (
    <StudentMarkEntry
      {...grid}
      examName={labelOf(choices.exam, chosen.exam) || 'Exam'}
      className={labelOf(choices.class, chosen.class) || 'Class'}
      sectionName={labelOf(choices.section, chosen.section)}
      subjectName={labelOf(choices.subject, chosen.subject) || 'Subject'}
    />
  );
}
