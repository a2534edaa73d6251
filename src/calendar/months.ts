import { useNow } from '@/core/clock';
import { type Moment, twoDigits, wallClock } from '@/core/schoolTime';
import { END, EPOCH, fromBs, LAST_YEAR, START_YEAR, toBs } from './bs';

/** The months as the calendar of events writes them. */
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

/** A month from 1 to 12 of a year of the table. */
export type BsMonth = { year: number; month: number };

/** The moment itself, or the nearest one that has a BS date. */
export const withinTable = (moment: Date) => new Date(Math.min(Math.max(moment.getTime(), EPOCH), END - 1));

/** The month of a moment; of one outside the table the nearest month. */
export function bsMonthOf(moment: Date): BsMonth {
  const { year, month } = toBs(withinTable(moment));
  return { year, month };
}

/** "Baishakh 5, 2082" */
export const bsDayName = ({ year, month }: BsMonth, day: number) => `${BS_MONTHS[month - 1]} ${day}, ${year}`;

/** The month that many months further; none where the table has ended. */
export function stepMonth({ year, month }: BsMonth, by: number): BsMonth | undefined {
  const count = year * 12 + month - 1 + by;
  const there = { year: Math.floor(count / 12), month: (count % 12) + 1 };
  return there.year >= START_YEAR && there.year <= LAST_YEAR ? there : undefined;
}

/** How many days of the week, from Sunday on, lie before the month's first day. */
export const daysBefore = ({ year, month }: BsMonth) => fromBs(year, month, 1).getDay();

export const sameDay = (one: Date, other: Date | undefined) => one.toDateString() === other?.toDateString();

/** The local day as "2025-06-01". */
export const dayKey = (day: Date) =>
  `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`;

/** The noon of a day like "2025-06-01" in the phone's own zone, where all days of the calendar lie. */
export const localNoon = (day: string) => new Date(`${day}T12:00:00`);

/** The school's clock at that instant as the phone's own zone shows it: the days of the calendar are those in Kathmandu. */
export function schoolClock(moment: Moment) {
  const clock = wallClock(moment);
  const [year, month, day] = [clock.getUTCFullYear(), clock.getUTCMonth(), clock.getUTCDate()];
  return new Date(year, month, day, clock.getUTCHours(), clock.getUTCMinutes());
}
/** Now, for calendars. */
export const useSchoolNow = () => schoolClock(useNow());

/** The day that many days further. */
export function stepDay(day: string, by: number) {
  const date = localNoon(day);
  date.setDate(date.getDate() + by);
  return dayKey(date);
}
