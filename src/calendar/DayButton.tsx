import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import type { ViewStyle } from 'react-native';
import { heardAs } from '@/platform/heard';
import { Card, Column, Line } from '@/ui/Card';
import { useColor } from '@/ui/palette';
import { joinParts } from '@/ui/text';
import { Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { dayKey, localNoon } from './months';
import { NepaliDatePicker } from './NepaliDatePicker';
import { englishDay, nepaliDay } from './written';

type DayButtonProps = {
  /** The chosen day, such as "2025-06-02"; empty while there is none. */
  day: string;
  onDay: (day: string) => void;
  /** The chosen day can be removed again, as in a filter. `onDay` gets '' then. */
  optional?: boolean;
  /** The day that is selected when the calendar opens and no day is chosen yet. */
  begin?: string;
  /** Called when the calendar opens. The calendar is a part of this button, so the button has to stay on the screen until it closes. */
  onOpen?: () => void;
  /** What a press does. It is also the title of the calendar that opens. */
  title: string;
  /** To whom or what the day belongs, for screen readers. Needed if each row of a list has such a button. */
  of?: string | null;
  /** The text while no day is chosen. */
  unset?: string;
  label?: string;
  /** How the day is written: by the Nepali calendar, or as `englishDay` and `numericDay` do. */
  write?: (day: string) => string;
  /** Shows the English date below the day, with its weekday if it is "full". Without it the button fits into half a row. */
  english?: 'long' | 'full';
  /** A word at the right end. */
  action?: string;
  color?: string;
  /** Draws a frame around the button, which it needs on a white background, such as in a form. */
  framed?: boolean;
  style?: ViewStyle;
};

/** Shows the chosen day. A press opens the calendar to choose another one. */
export function DayButton({
  day,
  begin,
  onDay,
  optional,
  onOpen,
  title,
  of,
  unset = title,
  label,
  write = nepaliDay,
  english,
  action,
  color: given,
  framed,
  style,
}: DayButtonProps) {
  const color = useColor(given);
  const [open, setOpen] = useState(false);
  const first = day || begin;
  const name = joinParts([of ? `${title}: ${of}` : title, day && write(day)], ', ');
  // A screen reader must always say the full name if the button shows only a day, or is one of several in a list.
  const needsFullName = of || (day && !label && !english);
  return (
    <>
      <Card
        framed={framed}
        {...(needsFullName ? { 'aria-label': name } : heardAs(name))}
        onPress={() => {
          setOpen(true);
          onOpen?.();
        }}
        style={{
          minHeight: 48,
          justifyContent: 'center',
          paddingHorizontal: Spacing.md,
          paddingVertical: Spacing.sm,
          borderRadius: Radius.md,
          ...style,
        }}
      >
        <Line>
          <CalendarDays size={20} color={color} />
          <Column gap={0}>
            {label ? (
              <Words size="sm" quiet>
                {label}
              </Words>
            ) : null}
            {day ? <Words bold>{write(day)}</Words> : <Words quiet>{unset}</Words>}
            {day && english ? (
              <Words size="sm" quiet>
                {englishDay(day, english)}
              </Words>
            ) : null}
          </Column>
          {action ? (
            <Words size="sm" strong color={color}>
              {action}
            </Words>
          ) : null}
          {english ? <ChevronRight size={18} color={color} /> : null}
        </Line>
      </Card>
      <NepaliDatePicker
        visible={open}
        title={title}
        initialDate={first ? localNoon(first) : undefined}
        onClose={() => setOpen(false)}
        onSelectDate={(date) => onDay(dayKey(date))}
        onClear={optional && day ? () => onDay('') : undefined}
      />
    </>
  );
}
