/*
 * Lists the signed-in student's examinations and opens the result of the one pressed. One query
 * feeds both the list and the figures, and the year under 'Latest' comes from the first
 * examination after sorting.
 */
import Award from 'lucide-react-native/icons/award';
import { GET_STUDENT_EXAMINATIONS } from '@/api/shared';
import { ExamList, type ExamLook } from '@/common/exams/ExamList';
import { examLook } from '@/common/exams/look';
import { openRoute } from '@/common/openRoute';
import { readInstant } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { Colors, Tones } from '@/ui/tokens';

const look: ExamLook = {
  ...examLook(),
  asSent: true,
  action: 'View Result',
  waiting: 'Loading results...',
  failure: { title: 'Could not load results' },
  empty: {
    icon: Award,
    title: 'No Results Yet',
    text: 'Past examinations will appear here, and results will open once they are published.',
  },
};

/** The examinations of the signed-in student, the latest first; each opens its result. */
export function StudentResults() {
  const asked = useAsk({ query: GET_STUDENT_EXAMINATIONS });
  // An end date that gives no instant counts as 0, so ends of 300, null and 500 are listed as 500,
  // 300, null.
  const end = (exam: { examinationEndDate: string | number | null }) =>
    readInstant(exam.examinationEndDate)?.getTime() ?? 0;
  // Sorting a copy leaves the query's answer as it was. Before there is an answer, `exams` stays
  // undefined rather than an empty list.
  const exams = asked.data && [...asked.data.getStudentExaminations].sort((one, other) => end(other) - end(one));
  return (
    <ExamList
      {...look}
      asked={asked}
      exams={exams}
      figures={(total) => [
        ['Total', total, 'Past Exams', Colors.primary],
        ['Completed', total, 'Available to Check', Tones.emerald.icon],
        ['Latest', exams?.[0]?.examinationYear || '-', 'Exam Year', Tones.amber.icon],
      ]}
      onOpen={(id, { resultV2Enabled }) =>
        openRoute('/(mainScreen)/result/[id]', { id, resultV2Enabled: resultV2Enabled ? 'true' : 'false' })
      }
    />
  );
}
