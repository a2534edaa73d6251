// One small school: its people, classes and days. Everything is dated around today, and what has happened is worked out from
// ids and days, so that every screen sees the same marks without a database. Changes live in memory.
import { bsMonthLength, toBs } from '../src/calendar/bs.ts';

const DAY = 86_400_000;
export const schoolId = 'kelvra';
export const schoolName = 'Kelvra Secondary School';
export const schoolLocation = [27.7172, 85.324];
export const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

/** The school's day of a moment, as "YYYY-MM-DD". */
export const dayKey = (moment: Date) => moment.toLocaleDateString('sv-SE', { timeZone: 'Asia/Kathmandu' });
export const addDays = (day: string, count: number) =>
  new Date(Date.parse(day) + count * DAY).toISOString().slice(0, 10);
export const weekday = (day: string) => new Date(day).getUTCDay();
export const bsOf = (day: string) => {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return toBs(new Date(year, month - 1, date));
};
/** The AD day on which a BS month begins. */
export const monthStart = (year: number, month: number, near: string) => {
  const at = bsOf(near);
  let days = 1 - at.day;
  for (let { year: y, month: m } = at; y * 12 + m < year * 12 + month; ) {
    days += bsMonthLength(y, m);
    if (++m > 12) [y, m] = [y + 1, 1];
  }
  for (let { year: y, month: m } = at; y * 12 + m > year * 12 + month; ) {
    if (--m < 1) [y, m] = [y - 1, 12];
    days -= bsMonthLength(y, m);
  }
  return addDays(near, days);
};
/** A repeatable number below `limit` for a text. */
export const chance = (text: string, limit: number) => {
  let sum = 7;
  for (const letter of text) sum = (Math.imul(sum, 31) + letter.charCodeAt(0)) >>> 0;
  return ((sum >>> 7) ^ sum) % limit;
};
