/*
 * Holds the building blocks of the daybook: the section card, the attendance cards with their bar
 * and legend, the tiles and pills for numbers, and the event card. They get values from DaySummary
 * and write them through the helpers in amounts, so a missing number comes out as a dash in each
 * of them. MARKS ties the attendance parts together, because the legend, the bar and the line of
 * signs read their labels and colours from it. Nothing here loads data or keeps state.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import type { GET_PRINCIPAL_DAYBOOK_SUMMARY } from '@/api/principal';
import { numberIn } from '@/core/money';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { byWord } from '@/ui/text';
import { Colors, Radius, Spacing, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { formatCount, formatDaybookAmount, shareOf } from './amounts';

export type DaybookSummary = NonNullable<ResultOf<typeof GET_PRINCIPAL_DAYBOOK_SUMMARY>['getPrincipalDaybookSummary']>;
/**
 * Null is still possible here, for a group the server gives no counts for. AttendanceCard checks
 * for it before it draws the bar.
 */
type AttendanceCounts = DaybookSummary['studentAttendance'];
type DaybookEvent = NonNullable<DaybookSummary['events']>[number];

type DaySectionProps = {
  icon: Icon;
  title: string;
  /** Shown when there are no numbers. */
  empty?: string;
  /**
   * Null counts as no content and brings up the text in empty. An element counts as content even
   * if it draws nothing, so the caller has to decide and pass null itself.
   */
  children?: ReactNode;
};

/** A card for one topic of the day, such as attendance or money. */
export const DaySection = ({ icon: Picture, title, empty, children }: DaySectionProps) => (
  <Card style={{ gap: Spacing.md }}>
    <IconWords icon={Picture} heading size="md" bold>
      {title}
    </IconWords>
    {children || <Words quiet>{empty}</Words>}
  </Card>
);

/** One of the numbers on the coloured card at the top. Two fit side by side on a phone. */
export const HeroStat = ({ label, value }: { label: string; value: string }) => (
  <View accessible style={{ flexGrow: 1, flexBasis: 120, alignItems: 'center' }}>
    <Words size="xl" bold color={Colors.textOnPrimary}>
      {value}
    </Words>
    <Words size="sm" color={Colors.textOnPrimary}>
      {label}
    </Words>
  </View>
);

// ---- attendance ----

/** Each mark with its label, its sign, its colour in the bar, and a darker colour for text. */
const MARKS = [
  ['present', 'Present', '✓', Colors.success, Tones.emerald.ink],
  ['late', 'Late', '⏱', Colors.warning, Tones.amber.ink],
  ['absent', 'Absent', '✗', Colors.error, Tones.red.ink],
  ['unmarked', 'Unmarked', '–', Colors.textDisabled, Colors.textSecondary],
] as const;

/**
 * Uses the colours of the bar and not the darker ones for text, so that a dot matches its part of
 * the bar.
 */
export const AttendanceLegend = () => (
  <Line wrap gap="md">
    {MARKS.map(([mark, label, , color]) => (
      <Line key={mark} gap="xs">
        <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: color }} />
        <Words size="sm" quiet>
          {label}
        </Words>
      </Line>
    ))}
  </Line>
);

/**
 * When counts is null or undefined, missing stands in place of the rate, and the ratio, the bar
 * and the signs are left out.
 */
type AttendanceCardProps = { label: string; icon: Icon; counts: AttendanceCounts | undefined; missing: string };

/** The attendance of a group, such as students or teachers. */
export function AttendanceCard({ label, icon: Picture, counts, missing }: AttendanceCardProps) {
  // A total of 0 gives a share of 0, so a group without people shows 0% and nothing is divided by
  // zero. 23 of 40 is 57.5 and becomes 58%.
  const rate = Math.round(shareOf(counts?.present, counts?.total));
  // The tone follows the rounded rate, so the colour agrees with the number on the card. 119 of
  // 200 is 59.5, which is shown as 60% and is amber, not red.
  const tone: Tone = rate >= 80 ? 'emerald' : rate >= 60 ? 'amber' : 'red';
  return (
    <View accessible style={{ ...tile, flexBasis: '44%' }}>
      <IconWords icon={Picture} size="sm" strong>
        {label}
      </IconWords>
      <Words size="xl" bold color={counts ? Tones[tone].ink : undefined}>
        {counts ? `${rate}%` : missing}
      </Words>
      {counts ? (
        <>
          <Words size="sm" quiet>{`${formatCount(counts.present)}/${formatCount(counts.total)} present`}</Words>
          <AttendanceBar counts={counts} />
          <Line wrap style={{ rowGap: 0 }}>
            {MARKS.map(([mark, , sign, , ink]) => (
              <Words key={mark} size="sm" strong color={ink}>{`${sign} ${formatCount(counts[mark])}`}</Words>
            ))}
          </Line>
        </>
      ) : null}
    </View>
  );
}

/** A thin bar with the share of each mark. Its empty part stands for people without a mark. */
function AttendanceBar({ counts }: { counts: NonNullable<AttendanceCounts> }) {
  // Takes the first three marks, so "unmarked" has to stay last in MARKS. It needs no part of its
  // own, since the background of Bar has its colour. Bar also uses the colours as keys, so they
  // have to differ from each other.
  const shares = MARKS.slice(0, 3).map(([mark, , , color]) => [shareOf(counts[mark], counts.total), color] as const);
  // The share of 1 only tests whether there is a total: with 40 people it is 2.5, and with 0 it is
  // 0 and no bar is drawn.
  return shareOf(1, counts.total) ? <Bar shares={shares} /> : null;
}

/** A bar with coloured parts from left to right, given in percent. */
export const Bar = ({ shares }: { shares: readonly (readonly [percent: number, color: string])[] }) => (
  <View
    style={{
      height: 6,
      flexDirection: 'row',
      borderRadius: 3,
      overflow: 'hidden',
      backgroundColor: Colors.textDisabled,
    }}
  >
    {shares.map(([percent, color]) => (
      <View key={color} style={{ width: `${Math.min(Math.max(percent, 0), 100)}%`, backgroundColor: color }} />
    ))}
  </View>
);

// ---- numbers ----

type PeriodStatProps = { icon: Icon; tone: Tone; label: string; value: string | number | null };

/** A number of the day on a coloured tile. */
export const PeriodStat = ({ icon: Picture, tone, label, value }: PeriodStatProps) => (
  <View accessible style={{ ...tile, flexBasis: '40%', backgroundColor: Tones[tone].bg }}>
    <IconWords icon={Picture} tint={Tones[tone].icon} size="lg" bold color={Tones[tone].ink}>
      {formatCount(value)}
    </IconWords>
    <Words size="sm" color={Tones[tone].ink}>
      {label}
    </Words>
  </View>
);

/** A sum of money that came in or went out. */
export const FinancePill = ({ icon: Picture, tone, label, value }: PeriodStatProps) => (
  <Line gap="md" style={{ padding: Spacing.md, borderRadius: Radius.md, backgroundColor: Tones[tone].bg }}>
    <Picture size={18} color={Tones[tone].icon} />
    <Column>
      <Words strong color={Tones[tone].ink}>
        {label}
      </Words>
    </Column>
    <Words bold color={Tones[tone].ink}>
      {formatDaybookAmount(value)}
    </Words>
  </Line>
);

/**
 * Writes the balance with a sign and a colour. 2500 becomes "+₹2.5K" in emerald, and -1500 becomes
 * "₹-1500" in red.
 */
export function NetBalance({ value }: { value: string | number | null }) {
  // A missing sum is undefined and so stays apart from a real 0, which is written as "+₹0".
  const sum = numberIn(value);
  const isLoss = sum !== undefined && sum < 0;
  const { icon, ink } = Tones[isLoss ? 'red' : 'emerald'];
  // A loss gets no sign here because formatDaybookAmount already writes the minus. A missing sum
  // gets none either, as "+—" would look like a gain.
  const sign = sum === undefined || isLoss ? '' : '+';
  return (
    <Line apart style={{ padding: Spacing.md, borderWidth: 1, borderColor: icon, borderRadius: Radius.md }}>
      <Words strong>Net Balance</Words>
      <Words size="lg" bold color={sum === undefined ? undefined : ink}>{`${sign}${formatDaybookAmount(value)}`}</Words>
    </Line>
  );
}

// ---- events ----

const eventTone = byWord<Tone>({
  completed: 'emerald',
  done: 'emerald',
  upcoming: 'sky',
  ongoing: 'amber',
  cancelled: 'red',
});

export function EventCard({ event: { title, type, status, location } }: { event: DaybookEvent }) {
  // The status is put in lower case to match the words above, so "Completed" and "COMPLETED" get
  // the same tone. Slate is for a status that has no tone there.
  const tone = eventTone(status?.toLowerCase()) ?? 'slate';
  return (
    <View style={tile}>
      <Line top>
        <View style={{ width: 10, height: 10, marginTop: 5, borderRadius: 5, backgroundColor: Tones[tone].icon }} />
        <Column>
          <Words strong>{title || 'Untitled Event'}</Words>
        </Column>
      </Line>
      <Line wrap>
        {type ? <Pill small letters="capitalize" text={type} /> : null}
        {status ? <Pill small letters="capitalize" text={status} tone={tone} /> : null}
        {location ? <Words size="sm" quiet style={{ maxWidth: '100%' }}>{`📍 ${location}`}</Words> : null}
      </Line>
    </View>
  );
}

/**
 * The shared look of the small tiles. The components above may use it although it is declared
 * last, because they read it when they are drawn, after the module has loaded. Code that runs
 * during loading could not read it from up there.
 */
const tile = {
  flexGrow: 1,
  gap: Spacing.xs,
  padding: Spacing.md,
  borderRadius: Radius.md,
  backgroundColor: Colors.surfaceAlt,
} as const;
