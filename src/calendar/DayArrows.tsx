import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { shortDay } from '@/calendar/written';
import { useToday } from '@/core/clock';
import { type Icon, IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { useScreenColors } from '@/ui/palette';
import { Colors, inkOf, Radius } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { localNoon, stepDay } from './months';

type DayArrowsProps = {
  /** The shown day, such as "2025-06-02". */
  day: string;
  onDay: (day: string) => void;
  /** The last day to which the arrows lead. */
  last?: string;
  /** How the day is written; "Jun 2, 2025" without it. */
  write?: (day: string) => string;
  /** Stands beside the day; "Today" or "Yesterday" without it. */
  mark?: string;
  /** A line below the day. */
  text?: string;
};

/** The shown day between two arrows, which lead to the days before and after it. */
export function DayArrows({ day, onDay, last, write = (day) => shortDay(localNoon(day)), mark, text }: DayArrowsProps) {
  const { primary } = useScreenColors();
  const today = useToday();
  const word = mark ?? (day === today ? 'Today' : day === stepDay(today, -1) ? 'Yesterday' : '');
  const arrow = (label: string, icon: Icon, by: number, disabled = false) => (
    <IconButton
      label={label}
      icon={icon}
      color={disabled ? Colors.textDisabled : undefined}
      disabled={disabled}
      onPress={() => onDay(stepDay(day, by))}
      style={{ minWidth: 44, minHeight: 44, borderRadius: Radius.md, backgroundColor: Colors.surface }}
    />
  );
  return (
    <Line>
      {arrow('Previous day', ChevronLeft, -1)}
      <Column gap={0}>
        <Line wrap style={{ justifyContent: 'center', rowGap: 0 }}>
          <CalendarDays size={18} color={primary} />
          <Words heading aria-live="polite" size="lg" bold>
            {write(day)}
          </Words>
          {word ? (
            <Words size="sm" strong color={inkOf(primary)}>
              {word}
            </Words>
          ) : null}
        </Line>
        {text ? (
          <Words size="sm" quiet centred>
            {text}
          </Words>
        ) : null}
      </Column>
      {arrow('Next day', ChevronRight, 1, last !== undefined && day >= last)}
    </Line>
  );
}
