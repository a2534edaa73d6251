import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { LayoutAnimation, View } from 'react-native';
import { DayButton, nepaliDay } from '@/calendar/DayButton';
import { announce } from '@/platform/announce';
import { ButtonRow } from '@/ui/ButtonRow';
import { Card, Column, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { type Register, useCounts } from '@/ui/register';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GREEN } from './colors';
import { type DayMark, dayMarks } from './dayMarks';

const HINTS = ['Tap once: Present', 'Twice: Absent', '3×: Late', '4×: Reset'];

type DayPanelProps = {
  title: string;
  day: string;
  onDay: (day: string) => void;
  register: Register<DayMark>;
  /** How many students are listed; nothing while that is unknown. */
  total: number | undefined;
  open: boolean;
  onOpen: (open: boolean) => void;
};

/** Above the students: class, day, sums and quick actions, or all of it in one bar. */
export function DayPanel({ title, day, onDay, register, total, open, onOpen }: DayPanelProps) {
  const { present, late, ...counts } = useCounts(register);
  const absent = counts.absent + (counts.other ?? 0);
  function turn() {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    onOpen(!open);
  }

  if (!open)
    return (
      <Card
        aria-label="Expand attendance filters and summary"
        aria-valuetext={`${title}, ${nepaliDay(day)}, ${present} present, ${absent} absent, ${late} late`}
        onPress={turn}
        style={{ ...bar, margin: Spacing.md, marginBottom: 0 }}
      >
        <Line gap="md">
          <Column gap={0}>
            <Words bold>{title}</Words>
            <Words size="sm" quiet>
              {nepaliDay(day)}
            </Words>
          </Column>
          <Words size="md" bold color={dayMarks.present.text}>
            {present}P
          </Words>
          <Words size="md" bold color={dayMarks.absent.text}>
            {absent}A
          </Words>
          <Words size="md" bold color={dayMarks.late.text}>
            {late}L
          </Words>
          <ChevronDown size={20} color={Colors.textSecondary} />
        </Line>
      </Card>
    );

  const count = (number: number) => (total === undefined ? '—' : number);
  return (
    <View style={{ gap: Spacing.md, padding: Spacing.md, paddingBottom: Spacing.sm }}>
      <Card
        aria-label={`${title}, hide filters and summary`}
        onPress={total ? turn : undefined}
        style={{ ...bar, backgroundColor: GREEN }}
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
      <DayButton
        day={day}
        onDay={onDay}
        // Students who arrive meanwhile must not fold the open calendar away.
        onOpen={() => onOpen(true)}
        title="Select Attendance Date"
        label="Attendance Date (Tap to change)"
        english="long"
        color={GREEN}
      />
      <Figures
        items={[
          ['Total', count(total ?? 0)],
          ['Present', count(present), dayMarks.present.text],
          ['Absent', count(absent), dayMarks.absent.text],
          ['Late', count(late), dayMarks.late.text],
        ]}
      />
      {total ? (
        <ButtonRow
          buttons={(['present', 'absent'] as const).map((mark) => {
            const { icon, text, color, ground } = dayMarks[mark];
            return { ...allButton(register, mark), icon, colors: [text, color, ground] };
          })}
        />
      ) : null}
      <Line wrap apart style={{ rowGap: 0 }}>
        {HINTS.map((hint) => (
          <Words key={hint} size="xs" quiet>
            {hint}
          </Words>
        ))}
      </Line>
    </View>
  );
}

/** Gives all students the same mark. */
export function allButton(register: Register<DayMark>, mark: 'present' | 'absent') {
  const label = `All ${dayMarks[mark].label}`;
  const onPress = () => {
    register.markAll(mark);
    announce(label);
  };
  return { label, onPress };
}

const bar = {
  minHeight: 52,
  justifyContent: 'center',
  paddingVertical: Spacing.sm,
  borderRadius: Radius.md,
} as const;
