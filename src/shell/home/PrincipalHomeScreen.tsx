/*
 * Shows a principal the school's numbers, the leave requests that wait, the tiles and the latest
 * notices. A single summary feeds both the number cards and the leave badge, so they load and fail
 * together, while the notices have a request of their own. The table of stats says which fields of
 * the summary a card reads and whether it adds a pill or a bar. Missing numbers are kept apart
 * from zero all the way down to the colours.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Shield from 'lucide-react-native/icons/shield';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import UserCheck from 'lucide-react-native/icons/user-check';
import Users from 'lucide-react-native/icons/users';
import { ActivityIndicator, View } from 'react-native';
import { GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { type Summary, useSchoolSummary } from '@/common/day/summary';
import { LinkCard } from '@/common/LinkCard';
import { schoolName } from '@/common/schoolName';
import { useAuth } from '@/core/auth';
import { numberIn, withDecimals } from '@/core/money';
import { useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card, Edge, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { RoomFor } from '@/ui/RoomFor';
import { Colors, Radius, Spacing, type Tone, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { HomeHero } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { overviewCard, SchoolOverview } from './SchoolOverview';
import { PRINCIPAL_HOME_TILES } from './tiles/principal';
import { useVisibleTiles } from './visibleTiles';

/**
 * Describes one card by the names of summary fields, not by values, so the table can stand outside
 * the component and a misspelt field fails to compile. `isRate` and `isPercentage` decide what
 * goes under the label; with neither, the card ends there.
 */
type OverviewStat = {
  label: string;
  valueKey: keyof NonNullable<Summary>;
  /** The field with the percentage of these people who are at school today. */
  subValueKey?: keyof NonNullable<Summary>;
  /**
   * Follows the rate in the pill, or stands under the bar. A card with neither doesn't show it.
   */
  subLabel?: string;
  icon: Icon;
  tone: Tone;
  /** Shows the rate in a pill. */
  isRate?: boolean;
  /** Shows the value as a bar too. */
  isPercentage?: boolean;
};

/**
 * The order here is the order on the screen. The labels are used as React keys too, so they must
 * differ.
 */
const STATS: readonly OverviewStat[] = [
  {
    label: 'Students',
    valueKey: 'totalStudents',
    subValueKey: 'todayStudentAttendanceRate',
    subLabel: 'Today present',
    icon: GraduationCap,
    tone: 'indigo',
    isRate: true,
  },
  {
    label: 'Teachers',
    valueKey: 'totalTeachers',
    subValueKey: 'todayTeacherAttendanceRate',
    subLabel: 'Today present',
    icon: UserCheck,
    tone: 'emerald',
    isRate: true,
  },
  { label: 'Staff', valueKey: 'totalStaff', icon: Users, tone: 'sky' },
  {
    label: 'Curriculum',
    valueKey: 'courseCompletionPercentage',
    subLabel: 'Completed',
    icon: BookOpen,
    tone: 'violet',
    isPercentage: true,
  },
];

export function PrincipalHomeScreen() {
  const { userDetails } = useAuth();
  // The rest of the result is the state of the request. It goes to the section as a whole, while
  // the cards get the numbers and a plain loading flag.
  const { summary, ...overview } = useSchoolSummary();
  const notices = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  const tiles = useVisibleTiles(PRINCIPAL_HOME_TILES);

  // Only a first load counts as waiting. During a reload the old numbers stay instead of giving
  // way to spinners.
  const waiting = overview.loading && !overview.data;
  const board = notices.data?.getStudentNotification.data ?? [];

  return (
    <HomePage title="Principal Dashboard 👋">
      <HomeHero
        gradient={[Tones.red.ink, Tones.red.icon, Colors.error]}
        pill={{ icon: Shield, text: `${schoolName(userDetails).toUpperCase()} · PRINCIPAL` }}
        title="School Overview"
        line={"Real-time snapshot of your school's\npeople, progress & performance."}
      />
      <SchoolOverview
        asked={overview}
        cards={STATS.map((stat) => <OverviewCard key={stat.label} stat={stat} summary={summary} loading={waiting} />)}
      >
        <LinkCard
          icon={ClipboardCheck}
          tone="rose"
          title="Pending Leave Requests"
          text="Tap to review & approve"
          route="/(principalScreen)/leaveNotes"
          badge={
            <LeaveBadge known={!!overview.data} count={Number(summary?.pendingLeaveRequests ?? 0)} loading={waiting} />
          }
        />
      </SchoolOverview>
      <HomeQuickAccessSection tiles={tiles} />
      <HomeNoticeBoard asked={notices} notices={board} seeAllRoute="/(principalScreen)/notices" />
    </HomePage>
  );
}

type OverviewCardProps = { stat: OverviewStat; summary: Summary | undefined; loading: boolean };

/**
 * Draws one number from the summary. What is missing after loading still takes its room: the pill
 * or bar is then handed to `RoomFor` instead of being drawn, so that cards side by side keep the
 * same height.
 */
export function OverviewCard({ stat, summary, loading }: OverviewCardProps) {
  const { label, valueKey, subValueKey, subLabel, icon, tone, isRate, isPercentage } = stat;
  const ink = Tones[tone].icon;
  // A missing number becomes null and is shown as '—'. A real 0 passes through and is shown as 0,
  // which is why the checks below compare with null and don't test for truth.
  const value = numberIn(summary?.[valueKey]) ?? null;
  // Null for a stat without a rate, and also while the summary is missing. A rate of 0 is kept.
  const rate = (isRate && subValueKey ? summary?.[subValueKey] : null) ?? null;
  // Pill and bar take their room while the numbers load, so that the cards don't change their height.
  const hasRate = isRate && (loading || rate !== null);
  // The same rule as for the pill, but tied to the main value, since the bar draws that and not a
  // second field.
  const hasBar = isPercentage && (loading || value !== null);
  let text = '—';
  // Percentages get a percent sign and pass through `withDecimals`; counts are grouped in the
  // manner of the phone's locale, so 1250 reads 1,250 in English.
  if (value !== null) text = isPercentage ? `${withDecimals(value, 1)}%` : value.toLocaleString();
  const pill = <RatePill rate={rate} label={subLabel} />;
  // The width is capped, so 104 fills the bar and doesn't exceed it, though the text above still
  // says 104. While loading, the value is null, which `Number` turns into 0: an empty bar.
  const bar = (
    <View style={{ gap: Spacing.xs, marginTop: Spacing.xs }}>
      <View style={{ height: 5, borderRadius: 3, overflow: 'hidden', backgroundColor: Colors.border }}>
        <View style={{ width: `${Math.min(Number(value), 100)}%`, height: 5, backgroundColor: ink }} />
      </View>
      <Words size="xs" quiet>
        {subLabel}
      </Words>
    </View>
  );
  // `accessible` makes a screen reader treat the card as one element. The spinner is as high as
  // the line of the number that replaces it, 34, so nothing below moves when loading ends.
  return (
    <Card accessible style={overviewCard}>
      <Edge top color={ink} />
      <IconSquare icon={icon} tone={tone} />
      {loading ? (
        <ActivityIndicator
          aria-label={`Loading ${label}`}
          size="small"
          color={ink}
          style={{ alignSelf: 'flex-start', height: 34 }}
        />
      ) : (
        <Words size="2xl" bold color={ink} style={{ lineHeight: 34 }}>
          {text}
        </Words>
      )}
      <Words size="xs" strong quiet capitals>
        {label}
      </Words>
      {hasRate ? pill : isRate ? <RoomFor what={pill} /> : null}
      {hasBar ? bar : isPercentage ? <RoomFor what={bar} /> : null}
    </Card>
  );
}

/** The pill with a rate. It is grey until the rate is known. */
function RatePill({ rate, label }: { rate: string | number | null; label?: string }) {
  // From 80 up the pill is emerald, from 60 up amber, below that red: 80 is emerald, 79.9 is
  // amber, 59 is red. Null has to be tested first, because `Number(null)` is 0 and an unknown rate
  // would turn red.
  let color: string = Tones.red.icon;
  if (rate === null) color = Tones.slate.icon;
  else if (Number(rate) >= 80) color = Tones.emerald.icon;
  else if (Number(rate) >= 60) color = Tones.amber.icon;
  // A rate of 85 reads "85% Today present". While it is unknown, '…' takes the place of the
  // number.
  return (
    <Line
      style={{
        alignSelf: 'flex-start',
        gap: 3,
        paddingHorizontal: 6,
        paddingVertical: 3,
        borderRadius: Radius.full,
        backgroundColor: tint(color, '18'),
      }}
    >
      <View>
        <TrendingUp size={12} color={color} />
      </View>
      <Words size="xs" strong color={color}>
        {`${rate ?? '…'}% ${label}`}
      </Words>
    </Line>
  );
}

/**
 * The caller passes 0 when there is no summary, so `count` alone can't tell "none" from "unknown";
 * `known` makes the difference.
 */
function LeaveBadge({ known, count, loading }: { known: boolean; count: number; loading: boolean }) {
  // 3 requests give rose, a known 0 gives emerald, and an unknown number gives slate with '—' once
  // loading is over.
  const { bg, icon } = Tones[count > 0 ? 'rose' : known ? 'emerald' : 'slate'];
  return (
    <View
      style={{
        minWidth: 32,
        minHeight: 32,
        alignItems: 'center',
        justifyContent: 'center',
        paddingHorizontal: 6,
        borderRadius: 16,
        backgroundColor: bg,
      }}
    >
      {loading ? (
        <ActivityIndicator size="small" color={Tones.rose.icon} />
      ) : (
        <Words bold color={icon}>
          {known ? count : '—'}
        </Words>
      )}
    </View>
  );
}
