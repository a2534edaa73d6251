/*
 * Lists a teacher's examinations below a year bar and opens the seat plan of the one that is
 * chosen. `look` holds what stays the same between renders: colours, icons, facts and texts. The
 * state of `useTeacherExams` is spread after it, so a property present in both would take its
 * value from the hook. Reloading calls the refetch of that same query.
 */
import Calendar from 'lucide-react-native/icons/calendar';
import { View } from 'react-native';
import { ExamList, type ExamLook } from '@/common/exams/ExamList';
import { brightColors, examDay } from '@/common/exams/look';
import { useTeacherExams, YearBar } from '@/common/exams/yearExams';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import { ReloadControl } from '@/ui/ReloadControl';
import { textIcon } from '@/ui/textIcon';
import { RoleColors, tint } from '@/ui/tokens';

const { primary, light } = RoleColors.Teacher;
const OTHER_TYPE = textIcon('📋');
const TYPES = new Map([
  ['unit test', textIcon('📘')],
  ['terminal', textIcon('🎓')],
  ['monthly test', textIcon('📝')],
  ['final', textIcon('🏆')],
]);

const look: ExamLook = {
  colors: brightColors((color) => [tint(color, '20'), color]),
  // The keys of `TYPES` are lower case and are matched exactly, so a type in another spelling gets
  // the clipboard, as an unknown one does. The tone is the teacher's for each type.
  picture: (type) => ({ icon: TYPES.get(type) ?? OTHER_TYPE, tone: [light, primary] }),
  asWritten: true,
  facts: (exam) => [[Calendar, `${examDay(exam.examinationStartDate)} - ${examDay(exam.examinationEndDate)}`]],
  waiting: 'Loading examinations...',
  failure: { title: 'Failed to load examinations', retry: 'Retry' },
  empty: {
    icon: textIcon('🪑'),
    title: 'No Examinations Found',
    text: 'No examinations with seat plans are available for the selected academic year.',
  },
};

export function SeatPlanScreen() {
  const exams = useTeacherExams(true);
  return (
    <View style={{ flex: 1 }}>
      <YearBar />
      <ExamList
        {...look}
        {...exams}
        refreshControl={<ReloadControl reload={exams.asked.refetch} />}
        onOpen={(id, { examinationName }) =>
          openRoute('/(teacherScreen)/seatPlan/[id]', { id, names: recordParam({ id, examName: examinationName }) })
        }
      />
    </View>
  );
}
