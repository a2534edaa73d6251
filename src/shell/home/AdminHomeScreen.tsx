/*
 * Builds the administrators' home page from two independent requests: the school summary feeds the
 * figure cards and the leave link, and the notifications feed the notice board. Each request's
 * state goes to its own section as `asked`, so one can load or fail without holding back the
 * other. The quick access tiles depend on neither; they come from the visible tiles and the chosen
 * view mode.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import FileText from 'lucide-react-native/icons/file-text';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Shield from 'lucide-react-native/icons/shield';
import UserCheck from 'lucide-react-native/icons/user-check';
import Users from 'lucide-react-native/icons/users';
import { type Summary, useSchoolSummary } from '@/common/day/summary';
import { GET_NOTIFICATION_WITH_STATUS } from '@/common/documents';
import { LinkCard } from '@/common/LinkCard';
import { schoolName } from '@/common/schoolName';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { wholePercent } from '@/ui/text';
import { Colors, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { HomeHero } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { overviewCard, SchoolOverview } from './SchoolOverview';
import { ADMIN_MENU_ITEMS } from './tiles/admin';
import { useHomeViewMode } from './viewMode';
import { useVisibleTiles } from './visibleTiles';

export function AdminHomeScreen() {
  const { userDetails } = useAuth();
  const { summary, ...overview } = useSchoolSummary();
  // The query takes a time, so this is noon in Nepal. With the present time, the app would ask again each minute.
  const date = `${useToday()}T06:15:00.000Z`;
  // For the day 2027-01-05 the variable is 06:15 UTC, which is 12:00 in Nepal at UTC+5:45. It
  // stays the same until the day changes.
  const news = useAsk({ query: GET_NOTIFICATION_WITH_STATUS, variables: { date }, orNull: true });
  const tiles = useVisibleTiles(ADMIN_MENU_ITEMS);
  const [mode, setMode] = useHomeViewMode();

  // True only for the first load. When the summary is asked for again, the old data is still
  // there, so the figures stay in place instead of turning back into dots.
  const waiting = overview.loading && !overview.data;
  // This has three outcomes: dots while waiting, a number once known, and otherwise nothing, which
  // hides the link card. The card tests for the type number, so a count of 0 still shows.
  const leaves = waiting ? '…' : summary?.pendingLeaveRequests;
  // The empty object covers both an answer that has not come and a null one, so both lists are
  // then undefined and the board is empty.
  const { notifiedNews, sentNews } = news.data?.getNotificationWithStatus ?? {};
  // Notifications received come before those sent, and the two groups are not sorted together
  // here. The board expects `createdAt`, so the time of the last update takes that place.
  const board = [...(notifiedNews ?? []), ...(sentNews ?? [])].map(({ title, content, updatedAt }) => ({
    title,
    content,
    priority: 'Notice',
    createdAt: updatedAt,
  }));

  return (
    <HomePage title="Admin Dashboard">
      <HomeHero
        gradient={[Tones.amber.ink, Tones.amber.icon, Colors.warning]}
        pill={{ icon: Shield, text: `${schoolName(userDetails).toUpperCase()} - ADMIN` }}
        title="School Command Center"
        line="Monitor people, attendance, results, notices, and module access from one place."
      />
      <SchoolOverview
        asked={overview}
        cards={cardsOf(summary, waiting).map((card) => <FigureCard key={card.label} {...card} />)}
      >
        {waiting || typeof leaves === 'number' ? (
          <LinkCard
            icon={FileText}
            tone="orange"
            title="Pending Leave Requests"
            text={`${leaves} request${leaves === 1 ? '' : 's'} need review`}
            route="/(principalScreen)/leaveNotes"
          />
        ) : null}
      </SchoolOverview>
      <HomeQuickAccessSection tiles={tiles} mode={mode} onMode={setMode} />
      <HomeNoticeBoard asked={news} notices={board} seeAllRoute="/(adminScreen)/recentnews" />
    </HomePage>
  );
}

/**
 * The label doubles as the React key of the card, so two figures must not share one.
 */
type Figure = { label: string; value: string; sub: string; icon: Icon; tone: Tone };

/**
 * Makes the cards in a fixed order, even without a summary. Waiting hides the large values only;
 * the small lines below them are computed from whatever the summary holds.
 */
function cardsOf(summary: Summary | undefined, waiting: boolean): Figure[] {
  // Tests the type and not the truth of the value, so a school with 0 staff shows "0", while a
  // missing or null count shows "--".
  const count = (value: unknown) => (typeof value === 'number' ? String(value) : '--');
  const shown = (text: string) => (waiting ? '...' : text);
  return [
    {
      label: 'Students',
      value: shown(count(summary?.totalStudents)),
      sub: `${wholePercent(summary?.todayStudentAttendanceRate)} present`,
      icon: GraduationCap,
      tone: 'indigo',
    },
    {
      label: 'Teachers',
      value: shown(count(summary?.totalTeachers)),
      sub: `${wholePercent(summary?.todayTeacherAttendanceRate)} present`,
      icon: UserCheck,
      tone: 'emerald',
    },
    { label: 'Staff', value: shown(count(summary?.totalStaff)), sub: 'Active records', icon: Users, tone: 'sky' },
    {
      label: 'Curriculum',
      value: shown(wholePercent(summary?.courseCompletionPercentage)),
      sub: 'Completed',
      icon: BookOpen,
      tone: 'violet',
    },
  ];
}

/**
 * `accessible` joins the texts into one element, so a screen reader reads the label, value and
 * small line together.
 */
const FigureCard = ({ label, value, sub, icon, tone }: Figure) => (
  <Card accessible style={overviewCard}>
    <IconSquare icon={icon} tone={tone} />
    <Words size="xs" strong quiet capitals>
      {label}
    </Words>
    <Words size="2xl" bold>
      {value}
    </Words>
    <Words size="sm" quiet>
      {sub}
    </Words>
  </Card>
);
