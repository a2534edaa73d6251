import { FlashList } from '@shopify/flash-list';
import { useLocalSearchParams } from 'expo-router';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { View } from 'react-native';
import { GET_DAILY_HOMEWORK_BY_PARENT } from '@/api/parent';
import { DayButton } from '@/calendar/DayButton';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import { kathmanduTodayKey, SCHOOL_UTC_OFFSET } from '@/core/schoolTime';
import { explain, useAsk } from '@/ui/data';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { type DailyHomeworkRecord, formatWorkDate } from '../work';
import { ChildWorkCard } from './ChildWorkCard';

/** The homework of one child, day by day. */
export function HomeWork() {
  const { id: studentId = '' } = useLocalSearchParams<{ id: string }>();
  // The server takes an instant: at first that of the opening, afterwards the beginning of the chosen day.
  const [chosen, choose] = useState(() => ({ day: kathmanduTodayKey(), date: new Date().toISOString() }));
  const { data, error, failed, refetch } = useAsk({
    query: GET_DAILY_HOMEWORK_BY_PARENT,
    variables: { date: chosen.date, studentId },
    skip: !studentId,
    whole: true,
  });
  const refreshControl = useGlobalRefreshControl();
  if (failed) return <ErrorScreen text={explain(error)} onRetry={refetch} />;
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <DayButton
        day={chosen.day}
        onDay={(day) => {
          const date = new Date(`${day}T00:00:00${SCHOOL_UTC_OFFSET}`).toISOString();
          // The same question is not asked anew by itself.
          if (date === chosen.date) refetch();
          else choose({ day, date });
        }}
        title="Select Date"
        color={RoleColors.Parent.primary}
        style={{ margin: Spacing.base, marginBottom: 0 }}
      />
      {data || !studentId ? (
        <FlashList
          data={data?.getDailyHomeworkByParent?.homeworks ?? []}
          keyExtractor={({ homeworkId }) => homeworkId ?? ''}
          renderItem={({ item }) => <HomeworkCard homework={item} />}
          refreshControl={refreshControl}
          contentContainerStyle={{ padding: Spacing.base }}
          ListEmptyComponent={
            <Placeholder
              icon={FileText}
              title="No Homework Available"
              text="No daily homework found for the selected date."
            />
          }
        />
      ) : (
        <Placeholder text="Loading homework..." color={RoleColors.Parent.primary} />
      )}
    </View>
  );
}

function HomeworkCard({ homework }: { homework: DailyHomeworkRecord }) {
  const { homeworkId, dueDate, homeworkFiles } = homework;
  const due = `Due: ${formatWorkDate(dueDate)}`;
  const open = () =>
    openRoute(`/(mainScreen)/homework/${encodeURIComponent(homeworkId ?? '')}`, {
      homeworkId: homeworkId ?? '',
      homework: recordParam(homework),
    });
  return (
    <ChildWorkCard
      work={homework}
      files={homeworkFiles}
      days={
        dueDate
          ? [
              [CalendarDays, due],
              [Clock, due],
            ]
          : [[CalendarDays, due]]
      }
      write={formatWorkDate}
      none="No Submission Yet"
      onPress={open}
    />
  );
}
