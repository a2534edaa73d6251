import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { LayoutAnimation, Pressable, Text, View } from 'react-native';
import { DayButton, nepaliDay } from '@/calendar/DayButton';
import { announce } from '@/platform/announce';
import { ButtonRow } from '@/ui/ButtonRow';
import { Figures } from '@/ui/Figures';
import { type Register, useCounts } from '@/ui/register';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { type DayMark, dayMarks } from './dayMarks';

const HINTS = ['Tap once: Present', 'Twice: Absent', '3×: Late', '4×: Reset'];
const ACCENT = RoleColors.Teacher.primary;

type DayPanelProps = {
  title: string;
  day: string;
  onDay: (day: string) => void;
  register: Register<DayMark>;
  /** How many students are listed. */
  total: number;
};

/** Above the students: class, day, sums and quick actions. It makes room by itself as soon as there are students to mark. */
export function DayPanel({ title, day, onDay, register, total }: DayPanelProps) {
  const [filled, setFilled] = useState(false);
  const [expanded, setExpanded] = useState(true);
  if (filled !== total > 0) {
    setFilled(total > 0);
    setExpanded(total === 0);
  }
  const { present, late, ...counts } = useCounts(register);
  const absent = counts.absent + (counts.other ?? 0);
  function turn() {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setExpanded(!expanded);
  }

  if (!expanded)
    return (
      <Pressable role="button" aria-label="Expand attendance filters and summary" onPress={turn} style={bar}>
        <View style={{ flex: 1 }}>
          <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.text }}>{title}</Text>
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{nepaliDay(day)}</Text>
        </View>
        <Text style={{ ...count, color: dayMarks.present.text }}>{present}P</Text>
        <Text style={{ ...count, color: dayMarks.absent.text }}>{absent}A</Text>
        <Text style={{ ...count, color: dayMarks.late.text }}>{late}L</Text>
        <ChevronDown size={20} color={Colors.textSecondary} />
      </Pressable>
    );

  function markAll(mark: 'present' | 'absent') {
    const { icon, text, color, ground } = dayMarks[mark];
    const label = `All ${dayMarks[mark].label}`;
    const onPress = () => {
      register.markAll(mark);
      announce(label);
    };
    return { label, icon, colors: [text, color, ground] as const, onPress };
  }
  return (
    <View style={{ gap: Spacing.md, padding: Spacing.md, paddingBottom: Spacing.sm }}>
      <Pressable
        role="button"
        aria-label={`${title}, hide filters and summary`}
        disabled={!total}
        onPress={turn}
        style={{ ...bar, margin: 0, backgroundColor: ACCENT }}
      >
        <View style={{ flex: 1 }}>
          <Text style={{ fontSize: FontSize.xs, textTransform: 'uppercase', color: Colors.textOnPrimary }}>
            Class Teacher Assignment
          </Text>
          <Text
            role="heading"
            style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.textOnPrimary }}
          >
            {title}
          </Text>
        </View>
        {total ? <ChevronUp size={20} color={Colors.textOnPrimary} /> : null}
      </Pressable>
      <DayButton
        day={day}
        onDay={onDay}
        title="Select Attendance Date"
        label="Attendance Date (Tap to change)"
        english="long"
        color={ACCENT}
      />
      <Figures
        items={[
          ['Total', total],
          ['Present', present, dayMarks.present.text],
          ['Absent', absent, dayMarks.absent.text],
          ['Late', late, dayMarks.late.text],
        ]}
      />
      <ButtonRow buttons={[markAll('present'), markAll('absent')]} />
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: Spacing.sm }}>
        {HINTS.map((hint) => (
          <Text key={hint} style={{ fontSize: FontSize.xs, color: Colors.textSecondary }}>
            {hint}
          </Text>
        ))}
      </View>
    </View>
  );
}

const bar = {
  ...Shadow.sm,
  minHeight: 52,
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.md,
  margin: Spacing.md,
  marginBottom: 0,
  paddingHorizontal: Spacing.base,
  paddingVertical: Spacing.sm,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;
const count = { fontSize: FontSize.md, fontWeight: FontWeight.bold } as const;
