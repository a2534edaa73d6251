import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { LayoutAnimation, View } from 'react-native';
import { nepaliDay } from '@/calendar/written';
import { type Register, useCounts } from '@/data/register';
import { nameAndValue } from '@/platform/heard';
import { Card, Column, Line } from '@/ui/Card';
import { Colors, Deep, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { DayTools } from './DayTools';
import { type DayMark, dayMarks } from './dayMarks';

const HINTS = ['Tap once: Present', 'Twice: Absent', '3×: Late', '4×: Reset'];

type DayPanelProps = {
  title: string;
  day: string;
  onDay: (day: string) => void;
  register: Register<DayMark>;
  /** How many students are in the list; undefined until it has loaded. */
  total: number | undefined;
  open: boolean;
  onOpen: (open: boolean) => void;
};

/** The part above the students: the class, the day, its figures and the buttons that mark everybody. Folded, it is a single bar. */
export function DayPanel({ title, day, onDay, register, total, open, onOpen }: DayPanelProps) {
  const { present, late, ...counts } = useCounts(register);
  const absent = counts.absent + (counts.other ?? 0);
  const written = (count: number) => (total === undefined ? '—' : count);
  function toggle() {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    onOpen(!open);
  }

  if (!open)
    return (
      <Card
        {...nameAndValue(
          'Expand attendance filters and summary',
          `${title}, ${nepaliDay(day)}, ${written(present)} present, ${written(absent)} absent, ${written(late)} late`,
        )}
        onPress={toggle}
        style={{ ...bar, margin: Spacing.md, marginBottom: 0 }}
      >
        <Line gap="md">
          <Column gap={0}>
            <Words bold>{title}</Words>
            <Words size="sm" quiet>
              {nepaliDay(day)}
            </Words>
          </Column>
          {/* Each number has the width of two digits from the beginning, so that the title doesn't move when the numbers come. */}
          {(
            [
              [present, 'P', dayMarks.present.text],
              [absent, 'A', dayMarks.absent.text],
              [late, 'L', dayMarks.late.text],
            ] as const
          ).map(([count, letter, color]) => (
            <Words key={letter} size="md" bold color={color} style={{ minWidth: 32, textAlign: 'right' }}>
              {written(count)}
              {letter}
            </Words>
          ))}
          <ChevronDown size={20} color={Colors.textSecondary} />
        </Line>
      </Card>
    );

  return (
    <View style={{ gap: Spacing.md, padding: Spacing.md, paddingBottom: Spacing.sm }}>
      <Card
        aria-label={`${title}, hide filters and summary`}
        onPress={total ? toggle : undefined}
        style={{ ...bar, backgroundColor: Deep.green }}
      >
        <Line gap="md">
          <Column gap={0}>
            <Words size="xs" capitals color={Colors.textOnPrimary}>
              Class Teacher Assignment
            </Words>
            <Words heading size="lg" bold color={Colors.textOnPrimary}>
              {title}
            </Words>
          </Column>
          {total ? <ChevronUp size={20} color={Colors.textOnPrimary} /> : null}
        </Line>
      </Card>
      <DayTools
        day={day}
        onDay={onDay}
        // Keeps the panel unfolded. Otherwise it would fold when the students come, and the open calendar would disappear with it.
        onOpen={() => onOpen(true)}
        register={register}
        total={total}
        sums={[
          ['Present', present, dayMarks.present.text],
          ['Absent', absent, dayMarks.absent.text],
          ['Late', late, dayMarks.late.text],
        ]}
        hints={HINTS}
      />
    </View>
  );
}

const bar = {
  minHeight: 52,
  justifyContent: 'center',
  paddingVertical: Spacing.sm,
  borderRadius: Radius.md,
} as const;
