/*
 * Shows a student's homework in two tabs: the daily homework of a chosen day, and vacation
 * homework in pages of ten. Both lists are set up whichever tab is open, and `lists` holds them
 * under the names of the tabs, so that focus and tab changes can reload just the one in view. The
 * tabs themselves appear once the vacation query is answered.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { useState } from 'react';
import { GET_DAILY_HOMEWORK, GET_STUDENT_VACATION_HOMEWORK } from '@/api/shared';
import { nepaliDay } from '@/calendar/written';
import { useDay } from '@/core/day';
import { Answered, useAsk } from '@/data/ask';
import { useOnFocus } from '@/data/changes';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { DateInput } from '@/platform/DateInput';
import { Card, Column, Line } from '@/ui/Card';
import { Placeholder } from '@/ui/Placeholder';
import { Tabs } from '@/ui/Tabs';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { DailyHomeworkCard, VacationHomeworkCard } from './HomeworkCard';

/**
 * The first item of each pair is the tab's value, and HomeworkKind is derived from it. A new tab
 * also needs an entry in `lists` and a branch below, where everything but 'daily' shows the
 * vacation list.
 */
const TABS = [
  ['daily', 'Daily'],
  ['vacation', 'Vacation'],
] as const;
type HomeworkKind = (typeof TABS)[number][0];

/** The student's homework: a tab for the daily homework of one day, and a tab for vacation homework. */
export function HomeWorkScreen() {
  const [tab, setTab] = useState<HomeworkKind>('daily');
  const [day, setDay] = useDay();
  const daily = useAsk({ query: GET_DAILY_HOMEWORK, variables: { date: day }, whole: true });
  const vacation = usePagedList({
    query: GET_STUDENT_VACATION_HOMEWORK,
    filters: {},
    // `limit` and `size` are the same page size, once for the server and once for the list, and
    // must change together. A total of 23 makes pages of 10, 10 and 3.
    page: (page) => ({ page, limit: 10 }),
    size: 10,
    read: ({ getStudentVacationHomework: answer }) => ({ rows: answer.data, total: answer.total }),
    id: ({ vacationId }) => vacationId,
    whole: true,
  });
  const lists = { daily, vacation };
  // Reloads only the open tab, so that work handed in on another page shows up on return.
  useOnFocus(() => lists[tab].refetch());

  // The two lists need different keys. They stand in the same place, so without keys React would
  // keep one GrowingList for both and carry its inner state from tab to tab.
  return (
    <Answered asked={vacation} waiting={<Placeholder text="Loading homework…" />}>
      {() => (
        <>
          <Tabs
            tabs={TABS}
            value={tab}
            onSelect={(kind) => {
              setTab(kind);
              // Uses `kind` because `tab` still holds the old value until the next render.
              // Choosing the open tab again reloads it too.
              lists[kind].refetch();
            }}
          />
          {tab === 'daily' ? (
            <GrowingList
              key="daily"
              header={<DayChoice day={day} onDay={setDay} />}
              list={unpaged(daily, daily.data?.getDailyHomework.homeworks)}
              id={({ homeworkId }) => homeworkId}
              row={(homework) => <DailyHomeworkCard homework={homework} />}
              empty={{ icon: BookOpen, title: 'No Homework', text: 'No daily homework found for the selected date.' }}
            />
          ) : (
            <GrowingList
              key="vacation"
              list={vacation}
              id={({ vacationId }) => vacationId}
              row={(homework) => <VacationHomeworkCard homework={homework} />}
              empty={{
                icon: BookOpen,
                title: 'No Vacation Homework',
                text: 'You do not have any vacation homework assigned at the moment.',
              }}
            />
          )}
        </>
      )}
    </Answered>
  );
}

/**
 * The whole card is the surface of the DateInput. Only the shown text and the label use the Nepali
 * calendar, while `day` goes in and out in the form that the query takes.
 */
const DayChoice = ({ day, onDay }: { day: string; onDay: (day: string) => void }) => (
  <DateInput
    value={day}
    onValue={onDay}
    label={`Day, ${nepaliDay(day)}`}
    style={{ margin: Spacing.base, marginBottom: 0 }}
  >
    <Card>
      <Line>
        <CalendarDays size={20} color={Colors.primary} />
        <Column gap={0}>
          <Words bold>{nepaliDay(day)}</Words>
          <Words size="sm" quiet>
            Tap to change
          </Words>
        </Column>
      </Line>
    </Card>
  </DateInput>
);
