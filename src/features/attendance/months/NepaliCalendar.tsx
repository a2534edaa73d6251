/*
 * Draws a month of the Nepali calendar with a student's marks, and turns moments into Nepali dates
 * by the time in Nepal. The calendar itself holds the shown month and the selected day. Marks come
 * in as props and are found by the key of their day, while months and presses go out through the
 * callbacks. `englishToNepali` chooses the month to open with, and after that `show` is the way to
 * another one.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { bsMonthLength, END, EPOCH, fromBs, toBs } from '@/calendar/bs';
import type { NepaliDateParts } from '@/calendar/EventCalendar';
import { MonthGrid } from '@/calendar/MonthGrid';
import { MonthBar } from '@/calendar/MonthPicker';
import { AD_MONTHS, type BsMonth, dayKey, daysBefore } from '@/calendar/months';
import { useNow } from '@/core/clock';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { chosenButton, nameAndValue } from '@/platform/heard';
import { Card, Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { capitalised } from '@/ui/text';
import { Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type AttendanceStatus, dayColors } from './marks';

/**
 * Month 1 is at index 0, so a reader of this list subtracts 1 from the month.
 */
export const MONTHS = ['बैशाख', 'जेठ', 'आषाढ', 'श्रावण', 'भाद्र', 'आश्विन', 'कार्तिक', 'मंसिर', 'पुष', 'माघ', 'फाल्गुन', 'चैत्र'];
/**
 * Begins with Sunday, as `Date.getDay` does.
 */
const WEEKDAYS = ['आइत', 'सोम', 'मंगल', 'बुध', 'बिहि', 'शुक्र', 'शनि'];
const LEGEND = { present: 'उपस्थित', absent: 'अनुपस्थित', late: 'ढिलो', none: 'बिदा/हाजिरी छैन' } as const;

/**
 * Replaces digit by digit, so 2082 becomes २०८२.
 */
const inNepali = (number: number) => String(number).replace(/\d/g, (digit) => '०१२३४५६७८९'.charAt(Number(digit)));

/** The Nepali date of a moment, by the time in Nepal. A moment outside the years that the calendar knows gets their first or last day. */
export function englishToNepali(moment: Moment): NepaliDateParts {
  const key = formatKathmanduDateKey(moment);
  // A moment that can't be read gives a fixed date and a warning instead of an error, so that the
  // screen can still be drawn.
  if (!key) {
    console.warn('Invalid date provided to englishToNepali:', moment);
    return { year: 2082, month: 1, day: 1, dayOfWeek: 0 };
  }
  // The key has no zone, so this is noon on the phone's own clock. Its local day is thus the day
  // in Nepal, and noon stays clear of clock changes around midnight.
  const noon = new Date(`${key}T12:00:00`);
  // Holds the date between `EPOCH` and the last millisecond before `END`, so that a day in 2045
  // becomes the last day of 2088.
  const { year, month, day } = toBs(new Date(Math.min(Math.max(noon.getTime(), EPOCH), END - 1)));
  return { year, month, day, dayOfWeek: noon.getDay() };
}

export type AttendanceDateEntry = { date: Date; status: AttendanceStatus };

type NepaliCalendarProps = {
  /** The marks of the student. If a day has several, the first one counts. */
  attendanceDates?: readonly AttendanceDateEntry[];
  /** The calendar opens with the month of this date. A later change of it has no effect. */
  currentDate?: Date;
  /** Called with every month that is shown, including the first one. */
  onMonthChange?: (month: NepaliDateParts) => void;
  /**
   * `entry` is undefined on a day without a mark. `englishDate` is text for the reader, such as
   * "April 13, 2026".
   */
  onDayPress?: (day: NepaliDateParts, entry: AttendanceDateEntry | undefined, englishDate: string) => void;
};

/** A month of the Nepali calendar, with each day in the colour of the student's mark. */
export function NepaliCalendar({ attendanceDates = [], currentDate, onMonthChange, onDayPress }: NepaliCalendarProps) {
  const now = useNow();
  const [shown, setShown] = useState(() => englishToNepali(currentDate ?? now));
  // Days begin with 1, so 0 means that none is selected.
  const [selected, setSelected] = useState(0);
  const { year, month } = shown;
  // A map keeps the last entry of a key, so the list is reversed to let the first mark win:
  // present, then absent on one day go in as absent, then present. The copy is needed because
  // `reverse` changes the array it is called on.
  const entryOf = new Map([...attendanceDates].reverse().map((entry) => [formatKathmanduDateKey(entry.date), entry]));

  // The effect event reads the current props without being a dependency, so the effect runs on
  // mounting and not again when the parent passes a new function. Later months are reported by
  // `show`.
  const reportFirst = useEffectEvent(() => onMonthChange?.(shown));
  useEffect(() => reportFirst(), []);

  function show(to: BsMonth) {
    const next = { ...shown, ...to, day: 1 };
    setShown(next);
    // The number belongs to the old month. If it stayed, the same day of the new month would look
    // selected.
    setSelected(0);
    onMonthChange?.(next);
  }
  return (
    <Card style={{ gap: 0, padding: Spacing.md }}>
      <MonthBar month={shown} onMonth={show} monthNames={MONTHS} yearName={inNepali} />
      <MonthGrid
        weekdays={WEEKDAYS}
        blanks={daysBefore(shown)}
        days={Array.from({ length: bsMonthLength(year, month) }, (_, index) => index + 1)}
        renderDay={(day) => {
          const date = fromBs(year, month, day);
          // `entryOf` has keys from `formatKathmanduDateKey`, so `dayKey` must write a day in the
          // same form, or no mark is found.
          const entry = entryOf.get(dayKey(date));
          return (
            <Day
              label={`Nepali date ${year}-${month}-${day}`}
              day={day}
              status={entry?.status}
              selected={day === selected}
              onPress={() => {
                setSelected(day);
                const englishDate = `${AD_MONTHS[date.getMonth()]} ${date.getDate()}, ${date.getFullYear()}`;
                onDayPress?.({ ...shown, day }, entry, englishDate);
              }}
            />
          );
        }}
      />
      <Legend />
    </Card>
  );
}

type DayProps = { label: string; day: number; status?: AttendanceStatus; selected: boolean; onPress: () => void };

function Day({ label, day, status, selected, onPress }: DayProps) {
  // A day without a mark is coloured as `none`. The border is there on an unselected day too, in
  // the colour of the ground, so that selecting a day doesn't change its size.
  const [ground, ink] = dayColors[status ?? 'none'];
  return (
    <Press
      role="button"
      {...nameAndValue(label, capitalised(status) || 'No attendance recorded')}
      {...chosenButton(selected)}
      onPress={onPress}
      style={({ pressed }) => ({
        minHeight: 44,
        margin: 2,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: Radius.sm,
        borderWidth: 2.5,
        borderColor: selected ? '#0B4A8F' : ground,
        backgroundColor: ground,
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <Words size="md" strong color={ink}>
        {inNepali(day)}
      </Words>
    </Press>
  );
}

/**
 * The title takes the full width, so the wrapping line puts the colours below it. `none` explains
 * the days without a mark.
 */
const Legend = () => (
  <Line wrap gap="base" style={{ rowGap: Spacing.sm, marginTop: Spacing.md }}>
    <Words size="sm" strong style={{ width: '100%' }}>
      हाजिरी स्थिति:
    </Words>
    {(['present', 'absent', 'late', 'none'] as const).map((status) => (
      <Line key={status} style={{ gap: 6 }}>
        <View style={{ width: 14, height: 14, borderRadius: 4, backgroundColor: dayColors[status][0] }} />
        <Words size="sm" quiet>
          {LEGEND[status]}
        </Words>
      </Line>
    ))}
  </Line>
);
