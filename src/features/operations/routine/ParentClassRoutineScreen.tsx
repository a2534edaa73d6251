/*
 * Loads the routine of the child named in the route, turns its periods into one lesson per subject
 * and shows them together with the breaks in the order of time. useLessons supplies today's
 * lessons and the current minute, from which each card learns whether it is running. The answer to
 * the query also feeds the two figures at the top and the title, while the list itself is rendered
 * through `Answered`, which handles waiting and failure. A tap stores the lesson in the state, and
 * that opens the sheet.
 */
import { useLocalSearchParams } from 'expo-router';
import BookOpen from 'lucide-react-native/icons/book-open';
import { useState } from 'react';
import { View } from 'react-native';
import { GET_CLASS_ROUTINE_BY_PARENT } from '@/api/parent';
import { nepaliDay } from '@/calendar/written';
import { inOrder, minutesOf, type Times, useLessons } from '@/common/day/lessons';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { useToday } from '@/core/clock';
import { Answered, figure, useAsk } from '@/data/ask';
import { Card } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, RoleColors } from '@/ui/tokens';
import { BreakCard, type Lesson, LessonCard } from './LessonCard';
import { LessonSheet } from './LessonSheet';

const { primary } = RoleColors.Parent;

/** The lessons and breaks that a child has today. */
export function ParentClassRoutineScreen() {
  const { id: studentId } = useLocalSearchParams<{ id: string }>();
  const asked = useAsk({ query: GET_CLASS_ROUTINE_BY_PARENT, variables: { studentId }, whole: true, orNull: true });
  const routine = asked.data?.getClassRoutineByParent;
  // `all` has to be filled in before useLessons picks the subjects of today, since the sheet also
  // lists those of other days. A period whose subjects are null gets an empty list.
  const periods = routine?.periods?.map((period) => ({ ...period, all: period.subjects ?? [] }));
  const { lessons, now } = useLessons({ periods });
  // A period with two subjects for today gives two lessons with the same times, and a period
  // without any gives none. The subject is spread last, so its fields win if both have one of the
  // same name.
  const classes = lessons.flatMap(({ subjects, ...period }) => subjects.map((one): Lesson => ({ ...period, ...one })));
  const breaks = routine?.breakTime ?? [];
  // Holds the lesson itself, not its id, so an open sheet keeps what it showed when the list is
  // reloaded.
  const [opened, open] = useState<Lesson>();

  // Both ends count. At 10:45, minute 645, a lesson from 10:00 to 10:45 (600 to 645) and one from
  // 10:45 to 11:30 (645 to 690) are both running. A time without a value becomes NaN, and since
  // each comparison with NaN is false, such a lesson is never marked.
  const isNow = ({ startTime, endTime }: Times) =>
    now >= (minutesOf(startTime) ?? Number.NaN) && now <= (minutesOf(endTime) ?? Number.NaN);
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <ModuleHeader
        kicker="Class Routine"
        tab="Class Routine"
        title={routine?.routineName || 'Class Schedule'}
        subtitle={nepaliDay(useToday())}
      />
      <Page reload={useGlobalRefreshControl()} gap="md">
        <Card>
          <Figures
            items={[
              ['Classes', figure(asked, classes.length), primary],
              ['Breaks', figure(asked, breaks.length)],
            ]}
          />
        </Card>
        <Answered
          card
          asked={asked}
          waiting={<Placeholder text="Loading schedule..." />}
          failure={{ title: 'Unable to load schedule' }}
        >
          {() =>
            classes.length + breaks.length ? (
              inOrder([...classes, ...breaks]).map((one) =>
                'breakTimeId' in one ? (
                  <BreakCard key={`break ${one.breakTimeId}`} {...one} />
                ) : (
                  <LessonCard
                    key={[one.periodId, one.subjectId, one.teacherId, one.days].join(' ')}
                    lesson={one}
                    isNow={isNow(one)}
                    onPress={() => open(one)}
                  />
                ),
              )
            ) : (
              <Placeholder
                icon={BookOpen}
                title="No classes scheduled"
                text="There are no classes scheduled for today."
              />
            )
          }
        </Answered>
      </Page>
      <LessonSheet lesson={opened} onClose={() => open(undefined)} />
    </View>
  );
}
