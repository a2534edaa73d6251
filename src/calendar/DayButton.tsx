import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import type { ViewStyle } from 'react-native';
import { heardAs } from '@/platform/heard';
import { Card, Column, Line } from '@/ui/Card';
import { joinParts } from '@/ui/text';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { dayKey, localNoon } from './months';
import { NepaliDatePicker } from './NepaliDatePicker';
import { englishDay, nepaliDay } from './written';

type DayButtonProps = {
  /** As "2025-06-02"; nothing while no day has been chosen. */
  day: string | null | undefined;
  onDay: (day: string) => void;
  /** A chosen day can be taken away again, as in a filter: then `onDay` gets an empty text. */
  optional?: boolean;
  /** The day on which the calendar opens while none has been chosen; "Confirm" takes it. */
  begin?: string;
  /** Hears that the calendar opens. It closes with the button, which must stay until then. */
  onOpen?: () => void;
  /** What a press does; the title of the calendar that it opens. */
  title: string;
  /** What the day is for, for screen readers, where every row has such a button. */
  of?: string | null;
  /** Stands in place of a missing day; the title without it. */
  unset?: string;
  label?: string;
  /** How the day is written: by the Nepali calendar, or as `englishDay` and `numericDay` do. */
  write?: (day: string) => string;
  /** Shows the English date below, long or with its weekday. Without it the button needs half a row only. */
  english?: 'long' | 'full';
  /** A word at the right end. */
  action?: string;
  color?: string;
  /** In a form, where it lies on a white ground. */
  framed?: boolean;
  style?: ViewStyle;
};

/** Shows the day of a screen and lets it be changed. */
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
  color = Colors.primary,
  framed,
  style,
}: DayButtonProps) {
  const [open, setOpen] = useState(false);
  const first = day || begin;
  const name = joinParts([of ? `${title}: ${of}` : title, day && write(day)], ', ');
  // What stands on the button says what it is for, but for a day alone.
  const isAlone = of || (day && !label && !english);
  return (
    <>
      <Card
        framed={framed}
        {...(isAlone ? { 'aria-label': name } : heardAs(name))}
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
