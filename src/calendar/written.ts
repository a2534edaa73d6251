// Days that the server sends as moments, by the school's calendar and in words.
import { formatKathmanduDateTime, type Moment } from '@/core/schoolTime';
import { shortDay } from './months';
import { formatNepaliDate, readInstant, schoolDate } from './NepaliDate';

/** "May 10, 2025", or "Invalid Date". */
export const englishDate = (value: Moment, month: 'short' | 'long' = 'short') =>
  formatKathmanduDateTime(readInstant(value), { year: 'numeric', month, day: 'numeric' }) || 'Invalid Date';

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
