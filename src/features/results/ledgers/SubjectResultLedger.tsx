/*
 * Shows a teacher how the students of one class section did in one subject of one examination.
 * Four filters hold the state: `useCascade` keeps what was chosen, `useExamOfYear` fills in an
 * examination while none is chosen, and `useTeachingChoices` supplies what each field offers. Once
 * all four ids and the academic year are known, `usePagedList` loads the rows, and `LedgerList`
 * receives them with the sort orders, the PDF columns and the text for an empty list. Pressing a
 * student's card opens the details route with the same ids, so that the next screen asks about the
 * same subject and section.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ResultOf } from '@/api/graphql';
import { RESULT_LEDGER_TEACHER_SUBJECT_SUMMARY } from '@/api/teacher';
import { labelOf, useTeachingChoices } from '@/common/exams/teachingChoices';
import { YearLine } from '@/common/exams/yearExams';
import { openRoute } from '@/common/openRoute';
import { useCurrentAcademicYear } from '@/core/years';
import { explain } from '@/data/ask';
import { usePagedList } from '@/data/paged';
import { Card } from '@/ui/Card';
import { FailureCard } from '@/ui/ErrorScreen';
import { Figures } from '@/ui/Figures';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { Placeholder } from '@/ui/Placeholder';
import { useScreenColors } from '@/ui/palette';
import { byWord } from '@/ui/text';
import { Colors, Deep, Spacing, Tones, Vivid } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { formatLedgerGpa, isAbove0 } from '../formats';
import { LedgerList, ordersBy } from './LedgerList';
import { inPages, StudentLine } from './students';
import { useExamOfYear } from './useExamOfYear';

/**
 * The order counts: choosing a value on one level empties the levels after it. The names also
 * index `choices` below, so each level needs an entry there.
 */
const LEVELS = ['exam', 'class', 'section', 'subject'] as const;

type Answer = NonNullable<ResultOf<typeof RESULT_LEDGER_TEACHER_SUBJECT_SUMMARY>['resultLedgerTeacherSubjectSummary']>;
/**
 * Taken from the query's own result, so a field removed from the query becomes a type error in the
 * cards and the PDF.
 */
type SubjectLedgerRow = NonNullable<Answer['students']>[number];

/** In this ledger a roll number that isn't only digits, such as "12A", comes first. */
const ORDERS = ordersBy<SubjectLedgerRow>(Number);

/**
 * `StudentCard` falls back to `Deep.grey` when the lookup gives nothing, for example when a row
 * has no grade yet.
 */
const gradeColor = byWord({
  'A+': '#15803D',
  A: Vivid.leaf,
  'B+': Tones.blue.icon,
  B: Deep.blue,
  'C+': Deep.amber,
  C: '#C2410C',
  D: Tones.red.icon,
  F: Deep.red,
});

/**
 * `headers` and `cells` belong together by position: the fourth header, Theory, stands above the
 * fourth cell. A column must be added, moved or removed in both.
 */
const pdf = {
  title: 'Subject Result Ledger',
  headers: ['Roll No.', 'Student ID', 'Student Name', 'Theory', 'Practical', 'Total', 'Grade', 'GPA'],
  // `subject` can be missing, hence the `?.` on each mark. A missing mark is passed on as it is,
  // whereas the card shows 0 for it. The practical mark has its column here even if the subject
  // has no practical part.
  cells: ({ subject, ...one }: SubjectLedgerRow) => [
    one.rollNumber,
    one.studentGeneratedId,
    one.studentName,
    subject?.theoryObtainMark,
    subject?.practicalObtainMark,
    subject?.totalMark,
    subject?.totalGrade,
    formatLedgerGpa(subject?.totalGradePoint),
  ],
  fileName: 'subject-result-ledger.pdf',
};

/** The results of a class section in one of the teacher's subjects. */
export function SubjectResultLedger() {
  const { academicYearId } = useCurrentAcademicYear();
  const { values, field, select } = useCascade(LEVELS);
  // `examId` is the chosen examination or else the one shown by default, and an empty text while
  // there is none. `choice` holds the properties for the exam field.
  const { examId, examName, choice } = useExamOfYear(values.exam);
  // Puts the examination on the screen in place of the chosen one. If nobody has chosen and the
  // first is "e", `chosen.exam` is "e", so the fields below can offer their choices at once.
  const chosen = { ...values, exam: examId };
  const choices = useTeachingChoices('section', chosen);
  // The keys serve twice, as variables of the query and as parameters of the details route, where
  // `TeacherResultDetailsScreen` reads them by these names.
  const ids = { examId, classId: chosen.class, sectionId: chosen.section, subjectId: chosen.subject };
  // One empty id is enough to hold the query back: with exam, class and section chosen but no
  // subject, nothing is asked.
  const isReady = Boolean(academicYearId) && Object.values(ids).every(Boolean);
  // `inPages` asks for 50 students at a time, so the second page is `{ page: 2, limit: 50 }`, and
  // tells rows apart by `studentId`. It comes first, so that an option written below would win
  // over it.
  const list = usePagedList({
    ...inPages,
    query: RESULT_LEDGER_TEACHER_SUBJECT_SUMMARY,
    filters: { ...ids, academicYearId },
    read: ({ resultLedgerTeacherSubjectSummary: answer }) => ({ rows: answer.students, total: answer.total }),
    skip: !isReady,
  });

  // While choices are loading, the placeholder below goes without its book icon.
  const isChoosing = LEVELS.some((level) => choices[level].isLoading);
  // A filter that could not be loaded says so itself. Then the place of the students stays empty.
  const isFailed = LEVELS.some((level) => choices[level].error);
  // With all filters set, the text comes from the server's message, and an empty message gives way
  // to the default. Before that, a loaded tree without classes means that the teacher has no
  // assignments. A tree that is still loading must not claim this, so it falls through to the
  // request to select.
  const hint = isReady
    ? list.data?.resultLedgerTeacherSubjectSummary.message || 'No results found for this subject.'
    : choices.tree.data && !choices.classes.length
      ? 'No subject assignments found for this academic year.'
      : 'Select an exam, class, section, and subject to view students.';
  // Without a label for the chosen value the title stands in for it, which gives "Class: Class".
  const named = (level: 'class' | 'section' | 'subject', title: string) =>
    `${title}: ${labelOf(choices[level], chosen[level]) || title}`;
  // Reloading restarts the list once there is one; before that it fetches the teacher's
  // assignments again. The order of the cases in `empty` matters: loading and failure of the list
  // count only when all filters are set, then comes the hint, and nothing is shown if a filter has
  // failed. The `mode` sent to the details route makes that screen use the query for a single
  // subject.
  return (
    <LedgerList
      list={list}
      reload={isReady ? list.restart : choices.tree.refetch}
      orders={ORDERS}
      sortTitle="Sort by"
      about={[`Exam: ${examName}`, named('class', 'Class'), named('section', 'Section'), named('subject', 'Subject')]}
      pdf={pdf}
      filters={
        <FilterAccordion
          title="Ledger filters"
          headerExtra={<YearLine />}
          fields={[
            field('exam', {
              placeholder: 'Select exam',
              ...choice,
              // The first exam is shown without having been chosen. Choosing it must not empty the fields below.
              onSelect: (value) => value !== examId && select('exam', value),
            }),
            field('class', { placeholder: 'Select assigned class', ...choices.class }),
            field('section', { placeholder: 'Select assigned section', ...choices.section }),
            field('subject', { placeholder: 'Select assigned subject', ...choices.subject }),
          ]}
        />
      }
      empty={
        isReady && list.loading ? (
          <Placeholder text="Loading subject ledger..." />
        ) : isReady && list.failed ? (
          <FailureCard text={explain(list.error)} onRetry={list.refetch} />
        ) : isReady || !isFailed ? (
          <Placeholder icon={isChoosing ? undefined : BookOpen} text={hint} />
        ) : null
      }
      renderStudent={(row) => (
        <StudentCard
          row={row}
          onPress={() =>
            openRoute('/(teacherScreen)/resultLedger/details/[id]', {
              id: row.studentId ?? '',
              ...ids,
              academicYearId,
              mode: 'subject',
            })
          }
        />
      )}
    />
  );
}

/**
 * A row without marks still gives a full card, with the grade "NG" in grey and marks of 0. The
 * practical mark appears only if its full mark is above 0, so a subject with theory alone doesn't
 * show a practical mark of 0.
 */
function StudentCard({ row, onPress }: { row: SubjectLedgerRow; onPress: () => void }) {
  // The colour of the total comes from the surrounding `ScreenColors`, which `TeacherResultLedger`
  // sets to sky for this ledger.
  const { primary } = useScreenColors();
  const { studentName, rollNumber, subject } = row;
  return (
    <Card
      aria-label={`View ${studentName ?? ''}'s ${subject?.subjectName ?? ''} result`}
      onPress={onPress}
      style={{ padding: Spacing.md }}
    >
      <StudentLine
        name={studentName}
        roll={`Roll ${rollNumber ?? ''}`}
        grade={subject?.totalGrade || 'NG'}
        gradeColor={gradeColor(subject?.totalGrade) ?? Deep.grey}
        alpha="18"
        end={<ChevronRight size={18} color={Colors.textSecondary} />}
      />
      <Figures
        items={[
          ['Theory', subject?.theoryObtainMark ?? 0],
          ...(isAbove0(subject?.practicalFullMark) ? [['Practical', subject?.practicalObtainMark ?? 0] as const] : []),
          ['Total', subject?.totalMark ?? 0, primary],
          ['GPA', formatLedgerGpa(subject?.totalGradePoint)],
        ]}
      />
    </Card>
  );
}
