import { LinearGradient } from 'expo-linear-gradient';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Clock from 'lucide-react-native/icons/clock';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Sparkles from 'lucide-react-native/icons/sparkles';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { GET_CLASS_ROUTINE, GET_STUDENT_ATTENDANCE, GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { useAuth } from '@/core/auth';
import { useNow, useToday } from '@/core/clock';
import { useAsk } from '@/ui/data';
import { capitalised, initials } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { openRoute } from '../openRoute';
import { DayTimeline } from './DayTimeline';
import { periodLine, todaysPeriods, weekdayOf } from './day';
import { HomeHero, WHITE_GLOW } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { HomeStatCard, StatRow } from './HomeStatCard';
import { alwaysVisibleLast, useVisibleTiles } from './homeTile';
import { schoolName } from './schoolName';
import { Answered, card, failed, figure, Retry, Section, ToneIcon } from './sections';
import { EXPLORE_TILES, STUDENT_HOME_TILES } from './tiles/student';
import { useHomeViewMode } from './viewMode';

const COLOR = RoleColors.Student.primary;

export function HomeScreen() {
  const { userDetails } = useAuth();
  const routine = useAsk({ query: GET_CLASS_ROUTINE, fetchPolicy: 'cache-first' });
  const notices = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  const tiles = useVisibleTiles(STUDENT_HOME_TILES, alwaysVisibleLast);
  const [mode, setMode] = useHomeViewMode();

  const school = schoolName(userDetails).toUpperCase();
  const periods = todaysPeriods(routine.data?.getClassRoutine, weekdayOf(useToday()));
  const board = notices.data?.getStudentNotification?.data ?? [];
  const next = periods[0];
  const lesson = next?.subjects[0];

  return (
    <HomePage title="Welcome back 👋" color={COLOR} line={<SchoolLine name={school} />}>
      <HomeHero
        gradient={['#312E81', COLOR, '#6366F1']}
        glow={WHITE_GLOW}
        {...(next
          ? {
              pill: { icon: Clock, text: 'NEXT CLASS' },
              right: next.startTime,
              title: lesson?.subjectName || 'Class',
              badge: initials(lesson?.teacherName, { upper: false }),
              line: periodLine(next),
            }
          : {
              pill: { icon: GraduationCap, text: school },
              title: 'Have a great day!',
              line: failed(routine)
                ? 'Your schedule could not be loaded.'
                : 'Your schedule is ready. Tap Quick Access below.',
            })}
      />
      <StatRow>
        <TodayCard />
        <HomeStatCard label="Periods" value={figure(routine, periods.length)} sub="Today" border="#0369A1" />
        <HomeStatCard label="Notices" value={figure(notices, board.length)} sub="Unread" border="#D97706" />
      </StatRow>
      <HomeQuickAccessSection tiles={tiles} accent={COLOR} mode={mode} onMode={setMode} />
      <Section title="Your Day, In Order">
        <Answered asked={routine} color={COLOR} waiting="Loading schedule…">
          <DayTimeline
            periods={periods}
            breaks={routine.data?.getClassRoutine?.breakTime}
            tone="indigo"
            more={({ subjects: [subject] }) => subject?.teacherName}
            empty="Enjoy your day off!"
          />
        </Answered>
      </Section>
      <Recap />
      <Explore />
      <HomeNoticeBoard
        asked={notices}
        notices={board}
        color={COLOR}
        seeAllRoute="/(mainScreen)/notifications"
        onNotice={() => openRoute('/(mainScreen)/notices')}
      />
    </HomePage>
  );
}

const SchoolLine = ({ name }: { name: string }) => (
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: 6 }}>
    <GraduationCap size={16} color={COLOR} />
    <Text style={{ flex: 1, fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>
      {name}
    </Text>
  </View>
);

const MARKS = new Map([
  ['present', '#059669'],
  ['absent', '#E11D48'],
]);

type Mark = { date: string | number | null; status: string | null };

/** The server files a mark under its day in UTC, so until a quarter to six in the morning the day before still counts. */
function markOfToday(marks: readonly Mark[] | null | undefined, now: Date) {
  const day = (value: Date) => (Number.isNaN(value.getTime()) ? undefined : value.toISOString().split('T')[0]);
  return marks?.find(({ date }) => date != null && day(new Date(date)) === day(now))?.status || undefined;
}

function TodayCard() {
  const attendance = useAsk({ query: GET_STUDENT_ATTENDANCE });
  const mark = markOfToday(attendance.data?.getAttendanceDetailsStudentWise?.data?.attendance, useNow());
  return (
    <HomeStatCard
      label="Today"
      value={capitalised(mark) || '—'}
      small={!!mark}
      color={MARKS.get(mark ?? '')}
      sub={failed(attendance) ? <Retry asked={attendance} of="Attendance" /> : 'Attendance'}
      border={COLOR}
    />
  );
}

const Recap = () => (
  <LinearGradient
    colors={['#1E1B4B', '#4338CA', '#7C3AED']}
    start={{ x: 0, y: 0 }}
    end={{ x: 1, y: 1 }}
    style={{
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.md,
      padding: Spacing.lg,
      borderRadius: Radius.lg,
    }}
  >
    <Sparkles size={24} color={Colors.textOnPrimary} />
    <View style={{ flex: 1, gap: 4 }}>
      <Text
        style={{ fontSize: FontSize.xs, fontWeight: FontWeight.bold, letterSpacing: 0.8, color: Colors.primaryMid }}
      >
        KELVRA AI · WEEKLY RECAP
      </Text>
      <Text
        style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, fontStyle: 'italic', color: Colors.textOnPrimary }}
      >
        "Keep pushing - you're on track."
      </Text>
    </View>
    <ChevronRight size={20} color={Colors.textOnPrimary} />
  </LinearGradient>
);

const Explore = () => (
  <Section title="Explore">
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={{ marginHorizontal: -Spacing.base }}
      contentContainerStyle={{ gap: Spacing.md, paddingHorizontal: Spacing.base, paddingVertical: Spacing.xs }}
    >
      {useVisibleTiles(EXPLORE_TILES).map(({ icon, label, sub, tone, route }) => (
        <Pressable
          key={route}
          role="button"
          aria-label={`${label}, ${sub}`}
          onPress={() => openRoute(route)}
          style={({ pressed }) => ({
            ...card,
            minWidth: 136,
            gap: Spacing.sm,
            padding: Spacing.base,
            opacity: pressed ? 0.7 : 1,
          })}
        >
          <ToneIcon icon={icon} tone={tone} />
          <View style={{ gap: 2 }}>
            <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.text }}>{label}</Text>
            <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{sub}</Text>
          </View>
        </Pressable>
      ))}
    </ScrollView>
  </Section>
);
