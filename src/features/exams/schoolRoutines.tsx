// The exam routines for principals and teachers, with the papers of several classes.
import { useLocalSearchParams } from 'expo-router';
import BookOpen from 'lucide-react-native/icons/book-open';
import { View } from 'react-native';
import { GET_EXAM_ROUTINE_FOR_PRINCIPAL } from '@/api/principal';
import { GET_EXAM_ROUTINE_FOR_TEACHER } from '@/api/shared';
import { TeacherHeader } from '@/common/headers/roleHeaders';
import { useAsk } from '@/data/ask';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { joinParts } from '@/ui/text';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { ExamRoutine, plainRoutine, type RoutineLook } from './ExamRoutine';

/**
 * `plainRoutine` comes first, so that the entries below replace its own.
 */
const ofPrincipal: RoutineLook = {
  ...plainRoutine,
  classes: { separator: ' - ', fallback: 'Other' },
  third: (classes) => ['Classes', classes],
  fixed: true,
};

/**
 * `routine` is undefined as long as there is no data, but null when the server answers that there
 * is none. ExamRoutine gets `asked` as well and can tell these cases apart.
 */
export function PrincipalExamRoutineDetail() {
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const asked = useAsk({ query: GET_EXAM_ROUTINE_FOR_PRINCIPAL, variables: { examId: id }, whole: true, orNull: true });
  return (
    <BelowStatusBar>
      <ExamRoutine {...ofPrincipal} asked={asked} routine={asked.data?.getExamRoutineForPrincipal} />
    </BelowStatusBar>
  );
}

const TEACHER = RoleColors.Teacher.primary;

/**
 * `subjectColour` picks a place by the hash modulo the length, so adding or removing a colour
 * moves subjects to other colours. Of these eight places, "Nepali" gets number 3, the rose one.
 * The teacher's colour stands at 0 and 6, so it turns up for two remainders.
 */
const ofTeacher: RoutineLook = {
  palette: [
    TEACHER,
    Tones.indigo.icon,
    Tones.amber.icon,
    Tones.rose.icon,
    Tones.violet.icon,
    Tones.cyan.icon,
    TEACHER,
    '#DB2777',
  ],
  ink: Colors.textOnPrimary,
  // Takes only the size it is given and keeps the teacher's colour.
  icon: ({ size }) => <BookOpen size={size} color={TEACHER} />,
  waiting: 'Loading routine…',
  failure: 'Please check your connection and try again.',
  classes: { separator: ' · ', fallback: 'General' },
  // When there are no classes to show, the third figure gives the papers instead.
  third: (classes, papers) => (classes ? ['Classes', classes] : ['Subjects', papers]),
  times: ({ startTime, endTime }) => joinParts([startTime, endTime], ' – '),
  // `??` keeps a full mark of 0, which appears as "Theory 0", and puts a dash only for a missing
  // one. `||` is used for the holiday so that an empty name becomes "Holiday" too.
  marks: ({ isHoliday, holidayName, theoryFullMark, practicalFullMark }) => (
    <Line wrap>
      {isHoliday ? (
        <Pill tone="amber" text={`🎉 ${holidayName || 'Holiday'}`} />
      ) : (
        <>
          <Pill text={`Theory ${theoryFullMark ?? '—'}`} />
          <Pill text={`Practical ${practicalFullMark ?? '—'}`} />
        </>
      )}
    </Line>
  ),
};

/**
 * The title is "Exam Detail" as long as there is no routine, whether it is loading, failed or
 * doesn't exist. A routine without a type is called "Exam Routine".
 */
export function TeacherExamRoutineDetail() {
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const asked = useAsk({ query: GET_EXAM_ROUTINE_FOR_TEACHER, variables: { examId: id }, whole: true, orNull: true });
  const routine = asked.data?.getExamRoutineForTeacher;
  return (
    <View style={{ flex: 1 }}>
      <TeacherHeader centred tab="Exam Routine" title={routine ? routine.examType || 'Exam Routine' : 'Exam Detail'} />
      <ExamRoutine {...ofTeacher} asked={asked} routine={routine} />
    </View>
  );
}
