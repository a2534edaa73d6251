import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Words } from '@/ui/Words';
import { bsMonthLength, fromBs } from './bs';
import { type BsMonth, daysBefore } from './months';

const row = { flexDirection: 'row' } as const;

export function Weekdays({ names }: { names: readonly string[] }) {
  return (
    <View style={row}>
      {names.map((name) => (
        <Words key={name} size="sm" strong quiet centred lines={1} style={{ flex: 1, paddingVertical: 6 }}>
          {name}
        </Words>
      ))}
    </View>
  );
}

type MonthGridProps<Day> = {
  weekdays?: readonly string[];
  /** The number of empty cells before the first day. */
  blanks?: number;
  days: readonly Day[];
  renderDay: (day: Day) => ReactNode;
};

/** Sets days in rows of seven. The caller draws each day. */
export function MonthGrid<Day>({ weekdays, blanks = 0, days, renderDay }: MonthGridProps<Day>) {
  const weeks = Array.from({ length: Math.ceil((blanks + days.length) / 7) }, (_, week) => week * 7 - blanks);
  return (
    <View>
      {weekdays ? <Weekdays names={weekdays} /> : null}
      {weeks.map((first) => (
        <View key={first} style={row}>
          {[0, 1, 2, 3, 4, 5, 6].map((weekday) => (
            <View key={weekday} style={{ flex: 1 }}>
              {first + weekday in days ? renderDay(days[first + weekday]) : null}
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

type BsMonthGridProps = {
  month: BsMonth;
  weekdays?: readonly string[];
  /** Draws a day by its number in the month, and by the local midnight at which it begins. */
  renderDay: (day: number, date: Date) => ReactNode;
};

/** The days of one BS month. */
export const BsMonthGrid = ({ month, weekdays, renderDay }: BsMonthGridProps) => (
  <MonthGrid
    weekdays={weekdays}
    blanks={daysBefore(month)}
    days={Array.from({ length: bsMonthLength(month.year, month.month) }, (_, index) => index + 1)}
    renderDay={(day) => renderDay(day, fromBs(month.year, month.month, day))}
  />
);
