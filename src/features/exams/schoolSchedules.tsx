// The lists of a year's examinations for principals and teachers. A press on an examination opens its routine.
import ChartColumn from 'lucide-react-native/icons/chart-column';
import { View } from 'react-native';
import { ExamList, type ExamLook } from '@/common/exams/ExamList';
import { examLook, FRESH } from '@/common/exams/look';
import { usePrincipalExams, useTeacherExams, YearBar } from '@/common/exams/yearExams';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { openRoute } from '@/common/openRoute';
import { ReloadControl } from '@/ui/ReloadControl';
import { Colors, pairOf, RoleColors, type RoleKey, Tones } from '@/ui/tokens';

/**
 * Builds what both roles share. `own` is spread after `running`, so a role could replace that
 * colour too, and the entries below win over whatever `examLook` returns. `waiting` isn't set
 * here, since each screen passes its own text.
 */
const looks = (role: RoleKey, own: Parameters<typeof examLook>[0]) =>
  ({
    ...examLook({ running: FRESH, ...own }),
    // The first figure takes the colour of the role, and the other two are the same for both
    // roles.
    figures: (total, count) => [
      ['Total', total, 'Exams', RoleColors[role].primary],
      ['Upcoming', count('waiting', 'running'), 'Scheduled', Tones.amber.icon],
      ['Done', count('done'), 'Completed', Colors.primary],
    ],
    action: 'View Routine',
    failure: { title: 'Could not load examinations' },
    empty: {
      icon: ChartColumn,
      title: 'No exams found',
      text: 'No examination routine available for the selected academic year.',
    },
  }) satisfies Partial<ExamLook>;

const { primary, light } = RoleColors.Teacher;
const ofTeacher = looks('Teacher', { other: [light, primary] });
/**
 * Principals also get their own colours for class tests and for other types, which `ofTeacher`
 * leaves to `examLook`.
 */
const ofPrincipal = looks('Principal', {
  other: pairOf('slate'),
  classTest: FRESH,
  otherType: ['#FEE2E2', RoleColors.Principal.primary],
});

/**
 * The hook is called inside the props, which is allowed because it runs on each render without a
 * condition. YearBar takes no props and the hook no arguments, so the chosen year doesn't pass
 * through this component.
 */
export const TeacherExamRoutine = () => (
  <View style={{ flex: 1 }}>
    <YearBar />
    <ExamList
      {...ofTeacher}
      {...useTeacherExams()}
      waiting="Loading examinations..."
      onOpen={(id) => openRoute('/(teacherScreen)/examRoutine/[id]', { id })}
    />
  </View>
);

/**
 * The result of the hook is kept in a variable here, because `refetch` is needed for the reload
 * control as well as the rest for the list.
 */
export function PrincipalExamRoutine() {
  const exams = usePrincipalExams();
  return (
    <View style={{ flex: 1 }}>
      <PrincipalHeader title="Examinations" subtitle="Exam schedule & routine" />
      <YearBar />
      <ExamList
        {...ofPrincipal}
        {...exams}
        refreshControl={<ReloadControl reload={exams.asked.refetch} />}
        waiting="Loading examinations…"
        onOpen={(id) => openRoute('/(principalScreen)/examRoutine/[id]', { id })}
      />
    </View>
  );
}
