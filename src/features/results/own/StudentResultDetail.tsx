/*
 * Shows the signed-in student's result in one examination, which the route names by its id. The
 * route's V2 flag decides which of two ledger queries may run, and the other is skipped. Either
 * answer ends as one row of the same shape, and `useWithheld` reads the verdict of that same
 * answer. `OwnResult` then gets the state, the message and the row, and draws the subjects through
 * `SubjectCard`.
 */
import { useLocalSearchParams } from 'expo-router';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import { GET_STUDENT_EXAMINATIONS, GET_STUDENT_RESULT_LEDGER, RESULT_V2_STUDENT_LEDGER } from '@/api/shared';
import { useGoBack } from '@/common/headers/useGoBack';
import { useCurrentAcademicYear } from '@/core/years';
import { useAsk } from '@/data/ask';
import { Button } from '@/ui/Button';
import { joinParts } from '@/ui/text';
import { textIcon } from '@/ui/textIcon';
import { Colors, Vivid } from '@/ui/tokens';
import { studentGradeColor } from '../formats';
import { bySubjectOrder, fromResultV2 } from '../records';
import { OwnResult } from './OwnResult';
import { SubjectCard, theoryAndPractical } from './SubjectCard';
import { useWithheld } from './useWithheld';

const CHART = textIcon('📊');

/** The result of the signed-in student in one examination. */
export function StudentResultDetail() {
  const { id = '', resultV2Enabled } = useLocalSearchParams<Record<string, string>>();
  // Only the exact text 'true' means V2; a missing parameter leads to the plain query.
  const isV2 = resultV2Enabled === 'true';
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const goBack = useGoBack();
  const plain = useAsk({
    query: GET_STUDENT_RESULT_LEDGER,
    variables: { examId: id, academicYearId },
    skip: isV2 || !id || !academicYearId,
    whole: true,
  });
  const v2 = useAsk({ query: RESULT_V2_STUDENT_LEDGER, variables: { examId: id }, skip: !isV2 || !id, whole: true });

  // With 'cache-first', a list of examinations that is already in the cache is used without a new
  // request.
  const exams = useAsk({ query: GET_STUDENT_EXAMINATIONS, fetchPolicy: 'cache-first' });

  // What the screen waits for now: the result, or first the academic year, without which a plain result can't be asked for.
  const asked = isV2 ? v2 : academicYearId ? plain : year;
  // This carries `success` and `message`, while `row` below holds the marks.
  const answer = isV2 ? v2.data?.resultV2StudentLedger : plain.data?.resultLedgerStudent;
  // The V2 ledger is a list. An empty one leaves `first`, and so `row`, undefined, which is also
  // what a null plain ledger becomes.
  const [first] = v2.data?.resultV2StudentLedger.ledger ?? [];
  const row = isV2 ? first && fromResultV2(first, 'student') : (plain.data?.resultLedgerStudent.ledger ?? undefined);
  // The field name given to `useWithheld` is the one it evicts from the cache, so it has to switch
  // with `isV2` just as `answer` does. The subjects are copied before sorting, since `sort` works
  // in place and would reorder the row's own array.
  return (
    <OwnResult
      examId={id}
      exams={{ ...exams, data: exams.data?.getStudentExaminations }}
      subtitle={row ? joinParts([row.studentName, row.rollNumber && `Roll: ${row.rollNumber}`], ' • ') : ''}
      asked={asked}
      withheld={useWithheld(asked, isV2 ? 'resultV2StudentLedger' : 'resultLedgerStudent', answer)}
      row={row}
      isV2={isV2}
      gpaColor={Vivid.orange}
      icons={{ withheld: CHART, none: CHART }}
      none="The result for this examination is not available yet."
      wayOut={<Button look="plain" icon={ChevronLeft} label="Back to Results" onPress={goBack} />}
      subjects={[...(row?.subjects ?? [])].sort(bySubjectOrder)}
      renderSubject={(subject) => (
        <SubjectCard
          key={subject.subjectId}
          subject={subject}
          lines={theoryAndPractical(subject)}
          gradeColor={studentGradeColor}
          alpha="20"
          light={Colors.primaryLight}
        />
      )}
    />
  );
}
