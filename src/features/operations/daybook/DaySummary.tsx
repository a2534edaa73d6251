/*
 * Lays out one day's summary as a coloured card with four main numbers, followed by a section for
 * each topic. The screen passes in the summary and the state of its request. From these the
 * component works out whether the answer is whole, which decides between a note with a retry and
 * plain sections, and between a sentence such as "No tasks due today" and a dash. It keeps no
 * state of its own, and the drawing of the tiles, bars and pills is left to the parts in sections.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import Briefcase from 'lucide-react-native/icons/briefcase';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleX from 'lucide-react-native/icons/circle-x';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import Crown from 'lucide-react-native/icons/crown';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Hash from 'lucide-react-native/icons/hash';
import MessageSquare from 'lucide-react-native/icons/message-square';
import Receipt from 'lucide-react-native/icons/receipt';
import TrendingDown from 'lucide-react-native/icons/trending-down';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import Users from 'lucide-react-native/icons/users';
import Wallet from 'lucide-react-native/icons/wallet';
import { RoleGradient } from '@/common/RoleGradient';
import { amount } from '@/core/money';
import { type Asked, explain } from '@/data/ask';
import { Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Note } from '@/ui/Note';
import { Colors, Deep, Radius, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { formatCount, formatDaybookAmount } from './amounts';
import {
  AttendanceCard,
  AttendanceLegend,
  Bar,
  type DaybookSummary,
  DaySection,
  EventCard,
  FinancePill,
  HeroStat,
  NetBalance,
  PeriodStat,
} from './sections';

const GRADIENT = [Deep.red, Tones.red.icon, Tones.rose.icon] as const;
/**
 * These are ink tones, which are the text colours of the tones, because Figures gets them as the
 * colours of its values.
 */
const [GREEN, AMBER, BLUE, SLATE] = [Tones.emerald.ink, Tones.amber.ink, Tones.sky.ink, Tones.slate.ink];

/**
 * The third entry is the field of the summary that holds the group's counts. Without "as const" it
 * would be a plain string, and summary?.[group] would lose its type.
 */
const GROUPS = [
  ['Students', GraduationCap, 'studentAttendance'],
  ['Teachers', BookOpen, 'teacherAttendance'],
  ['Staff', Briefcase, 'staffAttendance'],
  ['Principals', Crown, 'principalAttendance'],
] as const;

/**
 * Each side is written on its own, so a missing number leaves the other one readable: 23 and null
 * give "23/—".
 */
const outOf = (part: string | number | null, total: string | number | null) =>
  `${formatCount(part)}/${formatCount(total)}`;

/**
 * This is the same sign that formatCount and formatDaybookAmount write for a missing value. A
 * missing block and a missing number look alike as long as the two places agree.
 */
const UNKNOWN = '—';

/**
 * The data is left out of asked because the screen has already taken the summary from it. The
 * loading state, the error and the refetch are what is needed here.
 */
type DaySummaryProps = { summary: DaybookSummary | undefined; asked: Omit<Asked, 'data'> };

/** All numbers of a day. Numbers that could not be loaded are shown as unknown, and never as zero. */
export function DaySummary({ summary, asked }: DaySummaryProps) {
  // Without a summary, each block is undefined. A block can also be null inside a summary that did
  // arrive, so the code below tests for a value and doesn't tell the two cases apart.
  const { studentAttendance, teacherAttendance, feeCollection, finance, events, observations, tasks, classPeriods } =
    summary ?? {};
  // A summary that is still there next to an error doesn't count as whole. Its blocks are drawn,
  // but the note appears above them once nothing is loading.
  const isWhole = summary && !asked.error;
  // Chooses the text for a section without content. The sentence about nothing being there needs
  // proof: either the block itself arrived, or the whole answer did. If feeCollection is null in a
  // whole answer, the section says "No fee payments recorded"; if it is missing because the
  // request failed, it says "—". Tasks with a total of 0 are a block that arrived, so they get
  // their sentence.
  const none = (block: unknown, text: string) => (block || isWhole ? text : UNKNOWN);
  // A missing block passes through && as null or undefined, and the ?? below turns it into the
  // dash. Counts of 23 and 40 become "23/40". A block that is null in a whole answer is a dash
  // here too, while its section further down has a sentence.
  const first = [
    ['Students Present', studentAttendance && outOf(studentAttendance.present, studentAttendance.total)],
    ['Teachers Present', teacherAttendance && outOf(teacherAttendance.present, teacherAttendance.total)],
    ['Periods Done', classPeriods && outOf(classPeriods.completed, classPeriods.total)],
    ['Fee Collected', feeCollection && formatDaybookAmount(feeCollection.totalAmountPaid)],
  ] as const;
  // The note waits until loading has ended, so it goes away during a retry. It also appears when
  // loading ended with neither a summary nor an error. Further down, tasks and observations need a
  // total above 0 to show their numbers, whereas class periods, fees and finance show theirs as
  // soon as the block is there, zeros included.
  return (
    <>
      {isWhole || asked.loading ? null : <Note text={explain(asked.error)} onRetry={asked.refetch} />}
      <RoleGradient colors={GRADIENT} style={{ borderRadius: Radius.lg }}>
        <Line wrap gap="md">
          {first.map(([label, value]) => (
            <HeroStat key={label} label={label} value={value ?? UNKNOWN} />
          ))}
        </Line>
      </RoleGradient>

      <DaySection icon={Users} title="Attendance Summary">
        <Line wrap style={{ alignItems: 'stretch' }}>
          {GROUPS.map(([label, icon, group]) => (
            <AttendanceCard key={label} label={label} icon={icon} counts={summary?.[group]} missing={UNKNOWN} />
          ))}
        </Line>
        <AttendanceLegend />
      </DaySection>

      <DaySection icon={Clock} title="Class Periods" empty={none(classPeriods, 'No period data for this date')}>
        {classPeriods ? (
          <>
            <Line wrap>
              <PeriodStat icon={CircleCheck} tone="emerald" label="Completed" value={classPeriods.completed} />
              <PeriodStat icon={CircleX} tone="red" label="Missed" value={classPeriods.missed} />
              <PeriodStat icon={Clock} tone="amber" label="Pending" value={classPeriods.pending} />
              <PeriodStat icon={Hash} tone="sky" label="Total" value={classPeriods.total} />
            </Line>
            <Bar shares={[[amount(classPeriods.completionRate), Colors.success]]} />
            <Words size="sm" quiet>{`${formatCount(classPeriods.completionRate)}% curriculum delivered`}</Words>
          </>
        ) : null}
      </DaySection>

      <DaySection icon={Receipt} title="Fee Collection" empty={none(feeCollection, 'No fee payments recorded')}>
        {feeCollection ? (
          <Figures
            items={[
              ['Payments', formatCount(feeCollection.totalPayments)],
              ['Amount Collected', formatDaybookAmount(feeCollection.totalAmountPaid), GREEN],
              ['Total Billed', formatDaybookAmount(feeCollection.totalAmount), BLUE],
            ]}
          />
        ) : null}
      </DaySection>

      <DaySection icon={Wallet} title="Finance Overview" empty={none(finance, 'No finance data for this date')}>
        {finance ? (
          <>
            <FinancePill
              icon={TrendingUp}
              tone="emerald"
              label={`Revenue (${formatCount(finance.revenueCount)} entries)`}
              value={finance.totalRevenue}
            />
            <FinancePill
              icon={TrendingDown}
              tone="red"
              label={`Expenses (${formatCount(finance.expenseCount)} entries)`}
              value={finance.totalExpense}
            />
            <NetBalance value={finance.netBalance} />
          </>
        ) : null}
      </DaySection>

      <DaySection icon={ClipboardList} title="Tasks Due Today" empty={none(tasks, 'No tasks due today')}>
        {tasks && amount(tasks.dueTodayTotal) > 0 ? (
          <Figures
            items={[
              ['Pending', formatCount(tasks.pendingCount), AMBER],
              ['In Progress', formatCount(tasks.inProgressCount), BLUE],
              ['Completed', formatCount(tasks.completedCount), GREEN],
              ['Total', formatCount(tasks.dueTodayTotal), SLATE],
            ]}
          />
        ) : null}
      </DaySection>

      <DaySection icon={Eye} title="Student Observations" empty={none(observations, 'No observations recorded')}>
        {observations && amount(observations.total) > 0 ? (
          <Line wrap>
            <PeriodStat icon={MessageSquare} tone="teal" label="Total Added" value={observations.total} />
            <PeriodStat icon={Eye} tone="emerald" label="Visible to Parents" value={observations.visibleToParents} />
            <PeriodStat icon={EyeOff} tone="amber" label="Pending Release" value={observations.pending} />
          </Line>
        ) : null}
      </DaySection>

      <DaySection icon={CalendarDays} title="Events Today" empty={none(events, 'No events scheduled for this date')}>
        {events?.length ? events.map((event) => <EventCard key={event.eventId} event={event} />) : null}
      </DaySection>
    </>
  );
}
