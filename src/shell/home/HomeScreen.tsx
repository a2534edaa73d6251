/*
 * Builds the student's home from three separate requests: the routine, the notices and the
 * attendance. The routine feeds the hero, the number of periods and the timeline, so these agree
 * on which lessons there are and which is next. The notices feed a figure and the board, and the
 * attendance stays within its own card. Since each request is handled apart, one that fails leaves
 * the other parts working, and can be retried alone.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Clock from 'lucide-react-native/icons/clock';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Sparkles from 'lucide-react-native/icons/sparkles';
import { View } from 'react-native';
import { GET_CLASS_ROUTINE, GET_STUDENT_ATTENDANCE, GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { periodLine, routineLine, useLessons } from '@/common/day/lessons';
import { HomeStatCard, StatRow } from '@/common/HomeStatCard';
import { openRoute } from '@/common/openRoute';
import { schoolName } from '@/common/schoolName';
import { WaitingCard } from '@/common/WaitingCard';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { Answered, figure, useAsk } from '@/data/ask';
import { Card, Column, Line } from '@/ui/Card';
import { FailureWords } from '@/ui/ErrorScreen';
import { IconSquare } from '@/ui/IconRows';
import { IconWords } from '@/ui/IconWords';
import { Section } from '@/ui/Section';
import { ScrollView } from '@/ui/scrolling';
import { capitalised, initials } from '@/ui/text';
import { Colors, Radius, RoleColors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { DayTimeline } from './DayTimeline';
import { HomeHero, WHITE_GLOW } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { EXPLORE_TILES, STUDENT_HOME_TILES } from './tiles/student';
import { useHomeViewMode } from './viewMode';
import { alwaysVisibleLast, useVisibleTiles } from './visibleTiles';

const COLOR = RoleColors.Student.primary;

export function HomeScreen() {
  const { userDetails } = useAuth();
  const routine = useAsk({ query: GET_CLASS_ROUTINE, orNull: true });
  // The limit equals the number of cards on the board. The figure beside it counts the entries of
  // the answer, so raising the limit can change that figure too.
  const notices = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  const tiles = useVisibleTiles(STUDENT_HOME_TILES, alwaysVisibleLast);
  const [mode, setMode] = useHomeViewMode();

  // Stands under the greeting, and also in the hero's pill when no lesson is next.
  const school = schoolName(userDetails).toUpperCase();
  // Lessons and next come from one call, so the hero and the timeline can't disagree. Until there
  // is a routine, the hook is given undefined.
  const { lessons, next } = useLessons(routine.data?.getClassRoutine);
  // Empty while loading and after a failure too. That is why the figure is also given the request,
  // and shows a dash after a failure instead of 0.
  const board = notices.data?.getStudentNotification.data ?? [];
  // A period can hold several subjects, and the hero names the first. If there is none, the title
  // falls back to "Class".
  const subject = next?.subjects[0];

  // The hero gets one of two whole sets of props. With a next lesson, such as Science at 20:00, it
  // shows the start, the subject and the teacher's initials. Without one, right and badge are left
  // out, so the hero draws neither, and routineLine gives the text.
  return (
    <HomePage title="Welcome back 👋" line={<SchoolLine name={school} />}>
      <HomeHero
        roomy
        gradient={['#312E81', ...RoleColors.Student.gradient]}
        glow={WHITE_GLOW}
        {...(next
          ? {
              pill: { icon: Clock, text: 'NEXT CLASS' },
              right: next.startTime,
              title: subject?.subjectName || 'Class',
              badge: initials(subject?.teacherName, { upper: false }),
              line: periodLine(next),
            }
          : {
              pill: { icon: GraduationCap, text: school },
              title: 'Have a great day!',
              line: routineLine(routine, 'Your schedule is ready. Tap Quick Access below.'),
            })}
      />
      <StatRow>
        <TodayCard />
        <HomeStatCard label="Periods" value={figure(routine, lessons.length)} sub="Today" border={Tones.sky.icon} />
        <HomeStatCard label="Notices" value={figure(notices, board.length)} sub="Unread" border={Tones.amber.icon} />
      </StatRow>
      <HomeQuickAccessSection tiles={tiles} mode={mode} onMode={setMode} />
      <Section title="Your Day, In Order">
        <Answered card asked={routine} waiting={<WaitingCard text="Loading schedule…" />}>
          {({ getClassRoutine }) => (
            <DayTimeline
              lessons={lessons}
              next={next}
              breaks={getClassRoutine?.breakTime}
              tone="indigo"
              more={({ subjects: [subject] }) => subject?.teacherName}
              empty="Enjoy your day off!"
            />
          )}
        </Answered>
      </Section>
      <Recap />
      <Explore />
      <HomeNoticeBoard
        asked={notices}
        notices={board}
        seeAllRoute="/(mainScreen)/notifications"
        onNotice={() => openRoute('/(mainScreen)/notices')}
      />
    </HomePage>
  );
}

const SchoolLine = ({ name }: { name: string }) => (
  <IconWords icon={GraduationCap} tint size="sm" strong quiet>
    {name}
  </IconWords>
);

/**
 * The keys are matched exactly as the status arrives, in lower case. Any other status, such as
 * "late", finds no colour here.
 */
const MARKS = new Map([
  ['present', Tones.emerald.icon],
  ['absent', Tones.rose.icon],
]);

/**
 * Asks for the attendance itself, so that a failure changes only this card and the retry repeats
 * only this request.
 */
function TodayCard() {
  const attendance = useAsk({ query: GET_STUDENT_ATTENDANCE });
  const today = useToday();
  const marks = attendance.data?.getAttendanceDetailsStudentWise.data?.attendance;
  // Both sides are dates in Nepal, so a phone in another zone still finds the right day. If a day
  // occurs twice, the first entry wins. A null or empty status becomes undefined, and the card
  // then shows a dash.
  const mark = marks?.find(({ date }) => formatKathmanduDateKey(date) === today)?.status || undefined;
  return (
    <HomeStatCard
      label="Today"
      value={capitalised(mark) || '—'}
      small={!!mark}
      color={MARKS.get(mark ?? '')}
      sub={
        attendance.failed ? (
          <FailureWords text="Not loaded" onRetry={attendance.refetch} of="Attendance" />
        ) : (
          'Attendance'
        )
      }
      border={COLOR}
    />
  );
}

/**
 * The start and the end are shares of the width and height, so the gradient runs from the top left
 * to the bottom right at any size.
 */
const Recap = () => (
  <LinearGradient
    colors={['#1E1B4B', COLOR, Tones.violet.icon]}
    start={{ x: 0, y: 0 }}
    end={{ x: 1, y: 1 }}
    style={{ padding: Spacing.lg, borderRadius: Radius.lg }}
  >
    <Line gap="md">
      <Sparkles size={24} color={Colors.textOnPrimary} />
      <Column gap={4}>
        <Words size="xs" bold color={Colors.primaryMid}>
          KELVRA AI · WEEKLY RECAP
        </Words>
        <Words size="md" bold color={Colors.textOnPrimary} style={{ fontStyle: 'italic' }}>
          "Keep pushing - you're on track."
        </Words>
      </Column>
      <ChevronRight size={20} color={Colors.textOnPrimary} />
    </Line>
  </LinearGradient>
);

/**
 * The negative margin lets the strip reach beyond the section's sides, and the equal padding
 * inside puts the first card back in line with the title. Change both together. The tiles come
 * from a hook, though it is called within the markup, so it mustn't be put behind a condition.
 */
const Explore = () => (
  <Section title="Explore">
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={{ marginHorizontal: -Spacing.base }}
      contentContainerStyle={{ gap: Spacing.md, paddingHorizontal: Spacing.base, paddingVertical: Spacing.xs }}
    >
      {useVisibleTiles(EXPLORE_TILES).map(({ icon, label, sub, tone, route }) => (
        <Card key={route} aria-label={`${label}, ${sub}`} onPress={() => openRoute(route)} style={{ minWidth: 136 }}>
          <IconSquare icon={icon} tone={tone} size={40} />
          <View style={{ gap: 2 }}>
            <Words bold>{label}</Words>
            <Words size="sm" quiet>
              {sub}
            </Words>
          </View>
        </Card>
      ))}
    </ScrollView>
  </Section>
);
