/*
 * Shows a month of the BS calendar with a bar to change it, and reports changes of month and
 * presses on days to the caller. The shown month is the one piece of state here; events and
 * holidays come from outside and are looked up by date while the grid draws its days. For each day
 * the calendar picks one look and hands it with the day's events to `Day`, which turns them into
 * colours, dots and a spoken label.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Card } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Colors, FontWeight, Radius, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { fromBs } from './bs';
import { type CalendarEvent, type Dated, entriesByDay } from './events';
import { BsMonthGrid } from './MonthGrid';
import { MonthBar } from './MonthPicker';
import { BS_MONTHS, type BsMonth, bsDayName, bsMonthOf, sameDay, useSchoolNow, WEEKDAYS } from './months';

/** A BS day; for a whole month `day` is 1. `dayOfWeek` is always 0. */
export type NepaliDateParts = BsMonth & { day: number; dayOfWeek: number };

/** The local midnight at which a BS day begins. Months count from 1. */
export const nepaliToEnglish = fromBs;

/**
 * Generic, so that `onDayPress` hands back the caller's own event type with all its fields.
 */
type EventCalendarProps<Event extends Dated> = {
  events?: readonly Event[];
  /** The day whose month is shown first. Later changes of it have no effect. */
  currentDate?: Date;
  /**
   * Called after an arrow or a choice from the lists, but not for the month shown first. A caller
   * that loads events by month has to load that one itself.
   */
  onMonthChange?: (month: NepaliDateParts) => void;
  /**
   * Called for days without events too.
   */
  onDayPress?: (day: NepaliDateParts, events: Event[]) => void;
  /**
   * Only whether a date has an entry here matters; nothing else of the entry is shown.
   */
  holidayDates?: readonly Dated[];
  /** Days off in every week, 0 for Sunday to 6 for Saturday. */
  weeklyHolidayDays?: readonly number[];
};

/** One BS month, where each day has a dot for each kind of event. */
export function EventCalendar<Event extends Dated & Pick<CalendarEvent, 'eventTypeColorCode'>>({
  events = [],
  currentDate,
  onMonthChange,
  onDayPress,
  holidayDates = [],
  weeklyHolidayDays = [],
}: EventCalendarProps<Event>) {
  const now = useSchoolNow();
  // The function runs on the first render only, so the shown month stays put when `now` moves on.
  const [month, setMonth] = useState(() => {
    const first = currentDate ?? now;
    // An invalid date has NaN as its time and belongs to no month, so a fixed month is shown in
    // its place.
    return Number.isNaN(first.getTime()) ? { year: 2082, month: 1 } : bsMonthOf(first);
  });
  // Gives a function that is asked for the entries of one date, as is done below for each day of
  // the grid.
  const eventsOn = entriesByDay(events);
  const holidaysOn = entriesByDay(holidayDates);

  // The arrows and the lists both end here, because the bar gets no `onJump`.
  function show(to: BsMonth) {
    setMonth(to);
    onMonthChange?.({ ...to, day: 1, dayOfWeek: 0 });
  }
  return (
    <Card style={{ gap: 0, padding: Spacing.sm }}>
      <MonthBar month={month} onMonth={show} monthNames={BS_MONTHS} closeLabel="Done" />
      <BsMonthGrid
        month={month}
        weekdays={WEEKDAYS}
        renderDay={(day, date) => {
          // The dots, the spoken count and `onDayPress` share this one list, so they can't
          // disagree.
          const own = eventsOn(date);
          return (
            <Day
              day={day}
              label={bsDayName(month, day)}
              look={
                sameDay(date, now)
                  ? 'today'
                  : weeklyHolidayDays.includes(date.getDay()) || holidaysOn(date).length
                    ? 'holiday'
                    : 'plain'
              }
              events={own}
              onPress={() => onDayPress?.({ ...month, day, dayOfWeek: 0 }, own)}
            />
          );
        }}
      />
    </Card>
  );
}

/**
 * A day has a single look. Today goes before holiday, so a holiday that falls on today is drawn
 * and spoken as "today". The keys "today" and "holiday" are also read aloud, so a new name for one
 * changes what is heard.
 */
const LOOKS = {
  today: {
    ink: Colors.primary,
    cell: { borderWidth: 1.5, borderColor: Colors.primary, backgroundColor: tint(Colors.primary, '18') },
  },
  holiday: { ink: Tones.red.icon, cell: { backgroundColor: Colors.errorLight } },
  plain: { ink: Colors.text, cell: {} },
};

type DayProps = {
  day: number;
  label: string;
  look: keyof typeof LOOKS;
  events: readonly Pick<CalendarEvent, 'eventTypeColorCode'>[];
  onPress: () => void;
};

function Day({ day, label, look, events, onPress }: DayProps) {
  const { ink, cell } = LOOKS[look];
  // One dot for each different colour, in order of first appearance and at most three. Two red
  // events and one without a colour give two dots: red and the primary colour. Being distinct, the
  // colours can also serve as keys.
  const colours = [...new Set(events.map((event) => event.eventTypeColorCode || Colors.primary))].slice(0, 3);
  // Dots say nothing to a screen reader, so the number of events is spoken. A plain day without
  // events leaves two empty parts, which are filtered out below so that no stray commas remain.
  const spoken = [
    label,
    look === 'plain' ? '' : look,
    events.length ? `${events.length} ${events.length === 1 ? 'event' : 'events'}` : '',
  ];
  return (
    <Press
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => ({
        minHeight: 46,
        margin: 1,
        alignItems: 'center',
        justifyContent: 'center',
        gap: 3,
        borderRadius: Radius.sm,
        opacity: pressed ? 0.6 : 1,
        ...cell,
      })}
    >
      <Words color={ink} style={{ fontWeight: look === 'today' ? FontWeight.bold : FontWeight.medium }}>
        {day}
      </Words>
      <View style={{ flexDirection: 'row', gap: 3, height: 5 }}>
        {colours.map((colour) => (
          <View key={colour} style={{ width: 5, height: 5, borderRadius: 3, backgroundColor: colour }} />
        ))}
      </View>
    </Press>
  );
}
