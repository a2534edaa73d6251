import { useNow } from '@/core/clock';
import { type Moment, twoDigits, wallClock } from '@/core/schoolTime';
import { END, EPOCH, fromBs, LAST_YEAR, START_YEAR, toBs } from './bs';

/** The names of the BS months in the calendar of events. */
export const BS_MONTHS = [
  'Baishakh',
  'Jeth',
  'Asar',
  'Shrawan',
  'Bhadra',
  'Ashwin',
  'Kartik',
  'Mangsir',
  'Poush',
  'Magh',
  'Falgun',
  'Chaitra',
];
export const AD_MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];
export const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** A BS month, from 1 to 12, of a year in the table of `bs.ts`. */
export type BsMonth = { year: number; month: number };

/** Moves a moment outside of the table of BS years to the nearest one inside. */
export const withinTable = (moment: Date) => new Date(Math.min(Math.max(moment.getTime(), EPOCH), END - 1));

/** The BS month in which a moment falls, or the nearest one in the table. */
export function bsMonthOf(moment: Date): BsMonth {
  const { year, month } = toBs(withinTable(moment));
  return { year, month };
}

/** "Baishakh 5, 2082" */
export const bsDayName = ({ year, month }: BsMonth, day: number) => `${BS_MONTHS[month - 1]} ${day}, ${year}`;

/** The month that comes `by` months later, or undefined outside of the table. */
export function stepMonth({ year, month }: BsMonth, by: number): BsMonth | undefined {
  const count = year * 12 + month - 1 + by;
  const there = { year: Math.floor(count / 12), month: (count % 12) + 1 };
  return there.year >= START_YEAR && there.year <= LAST_YEAR ? there : undefined;
}

/** How many cells stay empty before the first day of a month, in a grid whose weeks begin on Sunday. */
export const daysBefore = ({ year, month }: BsMonth) => fromBs(year, month, 1).getDay();

export const sameDay = (one: Date, other: Date | undefined) => one.toDateString() === other?.toDateString();

/** The local day as "2025-06-01". */
export const dayKey = (day: Date) =>
  `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`;

/** A day such as "2025-06-01" as a `Date`: its noon in the phone's own zone, by which the calendars count their days. */
export const localNoon = (day: string) => new Date(`${day}T12:00:00`);

/** A `Date` whose local time is the school's clock at that moment: `getHours()` gives the hour in Kathmandu on every phone. */
export function schoolClock(moment: Moment) {
  const clock = wallClock(moment);
  const [year, month, day] = [clock.getUTCFullYear(), clock.getUTCMonth(), clock.getUTCDate()];
  return new Date(year, month, day, clock.getUTCHours(), clock.getUTCMinutes());
}
/** The present time as `schoolClock` gives it. */
export const useSchoolNow = () => schoolClock(useNow());

/** The day that comes `by` days later. */
export function stepDay(day: string, by: number) {
  const date = localNoon(day);
  date.setDate(date.getDate() + by);
  return dayKey(date);
}
