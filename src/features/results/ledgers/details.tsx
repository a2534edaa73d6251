// The screens that principals and teachers open for one student's ledger.
import { useLocalSearchParams } from 'expo-router';
import { RESULT_LEDGER_PRINCIPAL_DETAIL } from '@/api/principal';
import { RESULT_LEDGER_TEACHER_SUBJECT_DETAIL } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Words } from '@/ui/Words';
import { LedgerStudentDetailsScreen } from './LedgerStudentDetailsScreen';

/** The value of a parameter in the address. If the address has it twice, it is a list, and the first value counts. */
const first = (value: string | string[] | undefined) => [value].flat()[0];

/**
 * Opens a student's whole ledger for a principal. The student and the examination come from the
 * address, the academic year from the app's current year.
 */
export function PrincipalResultDetailsScreen() {
  const params = useLocalSearchParams();
  const { academicYearId } = useCurrentAcademicYear();
  const [studentId, examId] = [first(params.id), first(params.examId)];
  // An empty parameter counts as missing too. The text names just what is absent: with a student
  // but no examination it reads "Exam ID is missing." The hooks stand above this early return
  // because React needs them called in the same order on each render.
  if (!studentId || !examId)
    return (
      <ErrorScreen
        title="Missing required parameters. Please go back and try again."
        text={`${studentId ? '' : 'Student ID is missing. '}${examId ? '' : 'Exam ID is missing.'}`}
      >
        <Words size="sm" quiet>{`Params: ${JSON.stringify(params)}`}</Words>
      </ErrorScreen>
    );
  return (
    <LedgerStudentDetailsScreen
      studentId={studentId}
      examId={examId}
      academicYearId={academicYearId}
      query={RESULT_LEDGER_PRINCIPAL_DETAIL}
      queryKey="resultLedgerPrincipalDetail"
    />
  );
}

/**
 * These three go together: the mode, the query and the key for that query. Changing the query
 * means changing the key with it.
 */
const subject = {
  subjectMode: true,
  query: RESULT_LEDGER_TEACHER_SUBJECT_DETAIL,
  queryKey: 'resultLedgerTeacherSubjectDetail',
} as const;

/**
 * One screen for both of a teacher's ledgers. With the mode "subject", which `SubjectResultLedger`
 * sends, the properties above are added; with another mode or none, `false` is spread, which adds
 * nothing.
 */
export function TeacherResultDetailsScreen() {
  const { id, mode, ...params } = useLocalSearchParams<Record<string, string>>();
  const { academicYearId } = useCurrentAcademicYear();
  // The year in the address wins over the current one, so the details stay in the year of the
  // ledger from which they were opened. The current year fills in when the address has none or an
  // empty one.
  return (
    <LedgerStudentDetailsScreen
      {...(mode === 'subject' && subject)}
      studentId={id}
      examId={params.examId}
      academicYearId={params.academicYearId || academicYearId}
      classId={params.classId}
      sectionId={params.sectionId}
      subjectId={params.subjectId}
    />
  );
}
