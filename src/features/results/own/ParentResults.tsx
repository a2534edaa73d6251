/*
 * Lists the examinations of one child for a signed-in parent and opens the result of the one
 * pressed. The child comes first: until one is known, the examinations query is skipped and the
 * list shows the state of the request for the children instead. Once there is a child, its id
 * drives the query and travels on in the route, together with the academic year and the Result V2
 * flag.
 */
import Award from 'lucide-react-native/icons/award';
import BookCheck from 'lucide-react-native/icons/book-check';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import FileWarning from 'lucide-react-native/icons/file-warning';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import NotebookPen from 'lucide-react-native/icons/notebook-pen';
import { View } from 'react-native';
import { GET_STUDENT_EXAMINATIONS_FOR_PARENT } from '@/api/parent';
import { ExamList, type ExamLook } from '@/common/exams/ExamList';
import { examDay } from '@/common/exams/look';
import { openRoute } from '@/common/openRoute';
import { useChild } from '@/common/people/children';
import { StudentSelector } from '@/common/people/StudentSelector';
import { useCurrentAcademicYear } from '@/core/years';
import { useAsk } from '@/data/ask';
import { Colors, RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const { primary, light } = RoleColors.Parent;
const onColor = (color: string) => [color, Colors.textOnPrimary] as const;
/**
 * The lookup is exact, so a type written in another way than these lower-case keys, such as
 * 'Terminal', gets the BookCheck icon of `picture`.
 */
const TYPES = new Map([
  ['unit test', NotebookPen],
  ['terminal', GraduationCap],
  ['monthly test', CalendarClock],
  ['class test', ClipboardList],
]);

/**
 * The texts that depend on whether there is a child, `waiting` and `empty`, are missing here and
 * passed to the list in the component.
 */
const look = {
  colors: {
    waiting: onColor(Colors.warning),
    running: onColor(Colors.success),
    done: onColor(Colors.textTertiary),
    cancelled: onColor(Colors.error),
    other: onColor(Colors.info),
  },
  picture: (type) => ({ icon: TYPES.get(type) ?? BookCheck, tone: [light, primary] }),
  asSent: true,
  asWritten: true,
  facts: (exam) => [
    ['Start', examDay(exam.examinationStartDate)],
    ['End', examDay(exam.examinationEndDate)],
  ],
  action: 'View Result',
} satisfies Partial<ExamLook>;

const NOBODY = {
  icon: FileWarning,
  title: 'No Student Found',
  text: 'Please contact your school administrator to link your account with a student.',
};
/**
 * A null, undefined or empty name gives the general sentence, so the text can't begin with "null
 * doesn't have".
 */
const noResults = (name: string | null | undefined) => ({
  icon: Award,
  title: 'No Results Available',
  text: name
    ? `${name} doesn't have any examination results available yet. Results will appear here once the school publishes them.`
    : 'There are no examination results available at the moment. Results will appear here once they are published.',
});

/** The examinations of one child; each opens the child's result. */
export function ParentResults() {
  const { academicYearId } = useCurrentAcademicYear();
  const { child, isChosen, name, ...children } = useChild();
  // Without a child this is an empty text, which also sets `skip` below, so the query isn't sent
  // with an empty id.
  const studentId = child?.studentId ?? '';
  const asked = useAsk({
    query: GET_STUDENT_EXAMINATIONS_FOR_PARENT,
    variables: { studentId },
    skip: !studentId,
    whole: true,
  });
  // The heading with the child's name appears only if the child was not chosen and has a name. The
  // V2 flag goes into the route as the text 'true' or 'false'; a null flag becomes 'false'.
  return (
    <View style={{ flex: 1 }}>
      <StudentSelector />
      <ExamList
        {...look}
        asked={child ? asked : children}
        exams={asked.data?.getStudentExaminationsForParent}
        head={
          isChosen || !name ? null : (
            <Words heading size="lg" bold>
              {name}
            </Words>
          )
        }
        waiting={child ? 'Loading results...' : 'Loading students...'}
        empty={child ? noResults(child.studentName) : NOBODY}
        onOpen={(id, { resultV2Enabled }) =>
          openRoute('/(parentScreen)/result/[id]', {
            id,
            academicYearId,
            studentId,
            resultV2Enabled: resultV2Enabled ? 'true' : 'false',
          })
        }
      />
    </View>
  );
}
