/*
 * Checks how moments and shift times turn into the school's dates and clock texts, and how typed
 * times turn into minutes. The expected values are fixed for Nepal, so they hold in whatever zone
 * the tests run. Texts that can't be read must give an empty text, an invalid date or undefined,
 * never an exception.
 */
import {
  clockMinutes,
  combineKathmanduDateWithUtcClock as combine,
  formatKathmanduDateKey,
  formatKathmanduDateTime,
  formatKathmanduTime,
  formatUtcClockTime,
  kathmanduTodayKey,
  type Moment,
  SCHOOL_TIME_ZONE,
} from './schoolTime';

// A day in Nepal begins at 18:15 UTC, and 06:15 UTC is noon. At the start of 1986 the clock jumps
// from 11:59 PM to 12:15 AM.
test.each([
  ['2025-12-31T18:14:59.999Z', '2025-12-31', '11:59 PM'],
  ['2025-12-31T18:15:00Z', '2026-01-01', '12:00 AM'],
  [Date.UTC(2024, 1, 29, 6, 15), '2024-02-29', '12:00 PM'],
  // Until the end of 1985 the clocks were a quarter of an hour behind those of today.
  ['1975-06-01T18:29:00Z', '1975-06-01', '11:59 PM'],
  ['1985-12-31T18:29:59Z', '1985-12-31', '11:59 PM'],
  ['1985-12-31T18:30:00Z', '1986-01-01', '12:15 AM'],
  [new Date('1969-12-31T18:30:00Z'), '1970-01-01', '12:00 AM'],
])('%s is %s, %s in Nepal', (value, key, time) => {
  expect([formatKathmanduDateKey(value), formatKathmanduTime(value)]).toEqual([key, time]);
  // The code adds fixed offsets, so the platform's own zone data serves as a second opinion.
  // Swedish dates are already written as YYYY-MM-DD.
  const [date] = new Intl.DateTimeFormat('sv', { timeZone: SCHOOL_TIME_ZONE }).format(new Date(value)).split(' ');
  expect(key).toBe(date);
});

test('milliseconds in a text are read like a number', () => {
  const moment = String(Date.UTC(2024, 1, 29, 6, 15));
  expect([formatKathmanduDateKey(moment), formatKathmanduTime(moment)]).toEqual(['2024-02-29', '12:00 PM']);
  expect(formatUtcClockTime(moment)).toBe('06:15 AM');
});

// The last value is one millisecond past the latest moment that a Date can hold.
test.each<[Moment]>([['soon'], ['Room 5'], [''], [null], [undefined], [Number.NaN], [new Date('x')], [8.64e15 + 1]])(
  '%s is no date, and is written as nothing',
  (value) => {
    const texts = [formatKathmanduDateKey, formatKathmanduTime, formatUtcClockTime, formatKathmanduDateTime].map(
      (format) => format(value),
    );
    expect(texts).toEqual(['', '', '', '']);
    expect(combine(value, '2024-05-01T09:30:00Z').getTime()).toBeNaN();
    expect(combine('2024-05-01', value).getTime()).toBeNaN();
  },
);

// 18:15 UTC on April 30 is already May 1 in Nepal. The shift gives only 09:30:15, without its 1970
// date and milliseconds, and 5:45 less is 03:45:15 UTC.
test("a shift time shows on the school's clock, whatever its date is", () => {
  const shift = '1970-01-01T09:30:15.250Z';
  expect(formatUtcClockTime(shift)).toBe('09:30 AM');
  const start = combine('2024-04-30T18:15:00Z', shift);
  expect(start.toISOString()).toBe('2024-05-01T03:45:15.000Z');
  expect(formatKathmanduTime(start)).toBe('09:30 AM');
});

test('dates are written as the options say', () => {
  const moment = '2024-05-01T03:45:09Z';
  const day = { year: 'numeric', month: 'numeric', day: 'numeric' } as const;
  expect(formatKathmanduDateTime(moment)).toBe('5/1/2024, 9:30:09 AM');
  // `hour12` names no part of the date, so all six parts stay; `day` names three, and only those
  // are written.
  expect(formatKathmanduDateTime(moment, { hour12: false })).toBe('5/1/2024, 09:30:09');
  expect(formatKathmanduDateTime(moment, day)).toBe('5/1/2024');
  expect(formatKathmanduDateTime(moment, { ...day, month: 'long', weekday: 'long' })).toBe('Wednesday, May 1, 2024');
  // A zone in the options wins over the school's.
  expect(formatKathmanduDateTime(moment, { timeStyle: 'short', timeZone: 'UTC' })).toBe('3:45 AM');
});

test('today ends at midnight in Nepal', () => {
  // This is 23:59:59 in Nepal, one second before the new day.
  jest.useFakeTimers({ now: new Date('2026-04-13T18:14:59Z') });
  expect(kathmanduTodayKey()).toBe('2026-04-13');
  jest.advanceTimersByTime(1000);
  expect(kathmanduTodayKey()).toBe('2026-04-14');
});

// With AM or PM the hour must be 1 to 12, and 12 counts as 0: 12:10 AM is 10, and 12:10 PM is 720
// + 10. Seconds are dropped.
test.each([
  ['00:00', 0],
  ['9:05', 545],
  ['13:00', 780],
  ['23:59:30', 1439],
  ['12:10 AM', 10],
  ['12:10 PM', 730],
  ['01:15 pm', 795],
  ['13:15 PM', undefined],
  ['00:15 AM', undefined],
  ['24:00', undefined],
  ['10:60', undefined],
  ['at 10:15', undefined],
  ['', undefined],
  [null, undefined],
])('"%s" is %s minutes after midnight', (text, minutes) => {
  // Midnight is 0 and an unreadable text undefined, so callers must not treat the two alike.
  expect(clockMinutes(text)).toBe(minutes);
});
