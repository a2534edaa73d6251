/*
 * Shows a parent the daily homework of one child for a chosen day. The day is the state on which
 * the rest depends: DayButton sets it, it is turned into a point in time, and that time is a
 * variable of the query. The answer fills an unpaged list, in which HomeworkCard fits each record
 * to the shared ChildWorkCard.
 */
import { useLocalSearchParams } from 'expo-router';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import { GET_DAILY_HOMEWORK_BY_PARENT } from '@/api/parent';
import { DayButton } from '@/calendar/DayButton';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { useToday } from '@/core/clock';
import { useDay } from '@/core/day';
import { recordParam } from '@/core/recordParam';
import { schoolMoment } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import type { Icon } from '@/ui/Button';
import { Spacing } from '@/ui/tokens';
import { type DailyHomeworkRecord, formatWorkDate } from '../work';
import { ChildWorkCard } from './ChildWorkCard';

/** The homework of one child, day by day. */
export function HomeWork() {
  const { id: studentId = '' } = useLocalSearchParams<{ id: string }>();
  const [day, setDay] = useDay();
  // Decides which time is sent. Nepal is 5:45 ahead of UTC, so for 17 July noon is sent as 06:15
  // UTC on the 17th if that is today, and otherwise midnight as 18:15 UTC on the 16th. A fixed
  // noon also keeps the variable the same from one render to the next, which the current time
  // would not.
  const isToday = day === useToday();
  // The server wants a point in time: one of today, or the beginning of another day in Nepal.
  const date = schoolMoment(day, isToday ? '12:00:00' : undefined).toISOString();
  // Nothing is asked while the route gives no student id.
  const work = useAsk({
    query: GET_DAILY_HOMEWORK_BY_PARENT,
    variables: { date, studentId },
    skip: !studentId,
    whole: true,
  });
  return (
    <GrowingList
      header={
        <DayButton
          day={day}
          onDay={(chosen) => {
            // Choosing the same day again reloads its homework.
            if (chosen === day) work.refetch();
            // For another day this is enough, as it changes `date` and so the query's variables.
            // The same day changes nothing, which is why it needs the refetch above.
            setDay(chosen);
          }}
          title="Select Date"
          style={{ margin: Spacing.base, marginBottom: 0 }}
        />
      }
      list={unpaged(work, work.data?.getDailyHomeworkByParent.homeworks)}
      id={({ homeworkId }) => homeworkId}
      row={(homework) => <HomeworkCard homework={homework} />}
      waiting="Loading homework..."
      empty={{
        icon: FileText,
        title: 'No Homework Available',
        text: 'No daily homework found for the selected date.',
      }}
      reload={<GlobalRefreshControl />}
    />
  );
}

function HomeworkCard({ homework }: { homework: DailyHomeworkRecord }) {
  const { homeworkId, dueDate, homeworkFiles } = homework;
  const due = `Due: ${formatWorkDate(dueDate)}`;
  // The design shows a due date twice, with two icons.
  const days: [Icon, string][] = [[CalendarDays, due]];
  // Without a due date only the first line remains. The two equal texts don't clash, because
  // ChildWorkCard puts the position into its keys.
  if (dueDate) days.push([Clock, due]);
  // The student's cards open this same route, but with a `type` and without `homeworkId`. A change
  // to its parameters concerns both callers.
  const open = () =>
    openRoute('/(mainScreen)/homework/[id]', {
      id: homeworkId ?? '',
      homeworkId: homeworkId ?? '',
      homework: recordParam(homework),
    });
  return (
    <ChildWorkCard
      work={homework}
      files={homeworkFiles}
      days={days}
      write={formatWorkDate}
      none="No Submission Yet"
      onPress={open}
    />
  );
}
