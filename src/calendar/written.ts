// Writes dates for people to read. Some functions take a day such as "2025-06-01", others a date as the server sends it.
import { formatKathmanduDateTime, type Moment, schoolMoment } from '@/core/schoolTime';
import { AD_MONTHS, localNoon } from './months';
import { formatNepaliDate, schoolDate } from './NepaliDate';

const english = (day: string, options: Intl.DateTimeFormatOptions) =>
  formatKathmanduDateTime(schoolMoment(day, '12:00:00'), options);

/** "June 2, 2025", or "Monday, June 2, 2025" when it is `full`. */
export const englishDay = (day: string, dateStyle: 'long' | 'full' = 'long') => english(day, { dateStyle });

/** "Mon, Jun 2, 2025" */
export const weekday = (day: string) =>
  english(day, { weekday: 'short', month: 'short', day: 'numeric', year: 'numeric' });

/** "6/2/2025" */
export const numericDay = (day: string) => english(day, { year: 'numeric', month: 'numeric', day: 'numeric' });

/** "Jestha 19, 2082"; in English where the Nepali calendar has no such day. */
export const nepaliDay = (day: string) => formatNepaliDate(localNoon(day), () => englishDay(day));

/** "Jun 1, 2025" */
export const shortDay = (day: Date) =>
  `${AD_MONTHS[day.getMonth()].slice(0, 3)} ${day.getDate()}, ${day.getFullYear()}`;

/** "May 10, 2025", or "Invalid Date". */
export const englishDate = (value: Moment, month: 'short' | 'long' = 'short') =>
  formatKathmanduDateTime(value, { year: 'numeric', month, day: 'numeric' }) || 'Invalid Date';

/** "Baisakh 27, 2082"; in English where the Nepali calendar has no such day. */
export function nepaliDate(value: Moment, month?: 'short' | 'long') {
  const day = schoolDate(value);
  return day ? formatNepaliDate(day, () => englishDate(value, month)) : 'Invalid Date';
}

/** The day as the device writes dates, such as "3/5/2010"; nothing where it can't be read. */
export const deviceDate = (value: Moment) => schoolDate(value)?.toLocaleDateString() ?? '';

/** "Jan 5, 2025"; nothing where it can't be read. */
export function shortDate(value: Moment) {
  const day = schoolDate(value);
  return day ? shortDay(day) : '';
}
