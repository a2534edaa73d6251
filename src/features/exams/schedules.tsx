// The lists of examinations for students and for parents. A press on an examination opens its routine.

import { useLocalSearchParams } from 'expo-router';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import { View } from 'react-native';
import { GET_STUDENT_EXAMINATIONS_FOR_PARENT } from '@/api/parent';
import { GET_STUDENT_EXAMINATIONS } from '@/api/shared';
import { englishDate, nepaliDate } from '@/calendar/written';
import { ExamList, type ExamLook } from '@/common/exams/ExamList';
import { brightColors, examLook } from '@/common/exams/look';
import { openRoute } from '@/common/openRoute';
import { useChild } from '@/common/people/children';
import { type Answer, useAsk } from '@/data/ask';
import { useScreenColors } from '@/ui/palette';
import { textIcon } from '@/ui/textIcon';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { StudentPage } from './StudentPage';

/**
 * The defaults of `examLook` are spread first, so that the entries below win over them.
 */
const ofStudent: ExamLook = {
  ...examLook(),
  // `count` adds up the examinations in the given states. Cancelled or postponed ones are in none
  // of these, so the last two figures may add up to less than the total, as with 5, 2 and 1.
  figures: (total, count) => [
    ['Total', total, 'Exams', Colors.primary],
    ['Upcoming', count('waiting', 'running'), 'Scheduled', Tones.amber.icon],
    ['Done', count('done'), 'Completed', Tones.emerald.icon],
  ],
  action: 'View Routine',
  waiting: 'Loading examinations...',
  failure: { title: 'Could not load exams' },
  empty: {
    icon: ChartColumn,
    title: 'There is no exam',
    text: 'No examination routine is available at the moment.',
  },
};

/**
 * No student is named in the query, so the server has to know from the request itself who is
 * asking.
 */
export function StudentExamRoutine() {
  const asked = useAsk({ query: GET_STUDENT_EXAMINATIONS });
  return (
    <StudentPage>
      <ExamList
        {...ofStudent}
        asked={asked}
        exams={asked.data?.getStudentExaminations}
        onOpen={(id) => openRoute('/(mainScreen)/exam-schedule/[id]', { id })}
      />
    </StudentPage>
  );
}

/**
 * The icons are made once, outside the components, so that they stay the same from one render to
 * the next.
 */
const BOOKS = textIcon('📚');
const OTHER_TYPE = textIcon('📋');
/**
 * A `Map` matches its keys exactly: a type has to arrive in lower case and with spaces, or it gets
 * OTHER_TYPE.
 */
const TYPE_PICTURES = new Map([
  ['unit test', textIcon('📘')],
  ['terminal', textIcon('🎓')],
  ['monthly test', textIcon('📅')],
  ['class test', textIcon('📝')],
]);

/**
 * `satisfies` checks these entries without demanding a complete look. ChildExams adds the rest,
 * such as `facts` and `empty`, because they depend on its props.
 */
const ofParent = {
  colors: brightColors((color) => [color, Colors.text]),
  picture: (type) => ({ icon: TYPE_PICTURES.get(type) ?? OTHER_TYPE, tone: [RoleColors.Parent.light, Colors.text] }),
  asSent: true,
  asWritten: true,
  capitals: true,
  waiting: 'Loading your examinations...',
} satisfies Partial<ExamLook>;

type ChildExamsProps = {
  studentId: string | null | undefined;
  /** The answer with the parent's children. The list waits for it as long as `studentId` is unknown. */
  before?: Answer;
  /** The child's name, which is shown above the list. */
  name?: string | null;
  /**
   * Decides the calendar of the dates: Nepali in ParentExamRoutine, English in ChildExamRoutine.
   */
  write: typeof englishDate;
  none: string;
};

/**
 * Shows one of two answers. While `studentId` is unknown and `before` is given, the list follows
 * `before`, so a failure to load the children appears as a failure and not as "There is no exam".
 * Once a child is known, the list follows the answer with the examinations.
 */
function ChildExams({ studentId, before, name, write, none }: ChildExamsProps) {
  const { primary } = useScreenColors();
  // `skip` holds the request back until there is an id. The empty string merely satisfies the type
  // of the variable and is never sent.
  const asked = useAsk({
    query: GET_STUDENT_EXAMINATIONS_FOR_PARENT,
    variables: { studentId: studentId ?? '' },
    skip: !studentId,
    whole: true,
  });
  return (
    <ExamList
      {...ofParent}
      facts={(exam) => [
        ['Start Date', write(exam.examinationStartDate)],
        ['End Date', write(exam.examinationEndDate)],
        ['Academic Year', exam.examinationYear ?? ''],
      ]}
      empty={{ icon: BOOKS, title: 'There is no exam', text: none }}
      asked={studentId || !before ? asked : before}
      exams={asked.data?.getStudentExaminationsForParent}
      head={
        <View>
          {name ? (
            <Words strong color={primary}>
              {name}
            </Words>
          ) : null}
          <Words heading size="lg" bold>
            Examinations
          </Words>
          <Words quiet>Stay updated with your exam schedule</Words>
        </View>
      }
      onOpen={(id) => openRoute('/(parentScreen)/examRoutine/exam/[id]', { id })}
    />
  );
}

/**
 * What `useChild` returns besides the child and the name is the state of its own request, which is
 * passed on as `before`. When another child is chosen, `studentId` changes and the examinations
 * are asked for again.
 */
export function ParentExamRoutine() {
  const { child, name, ...asked } = useChild();
  return (
    <ChildExams
      studentId={child?.studentId}
      name={name}
      before={asked}
      write={nepaliDate}
      none="No examination routine is available at the moment."
    />
  );
}

/**
 * The id comes from the route, so there are no children to wait for and `before` is left out.
 */
export function ChildExamRoutine() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ChildExams studentId={id} write={englishDate} none="No examination routine is available for this student." />;
}
