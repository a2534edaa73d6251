import { createStore } from 'zustand';

// The schools keep Nepal time, whatever the phone's own zone is.
export const SCHOOL_TIME_ZONE = 'Asia/Kathmandu';
export const SCHOOL_UTC_OFFSET = '+05:45';

/** A point in time: a Date, an ISO text, or milliseconds since 1970 as a number or a text. */
export type Moment = Date | string | number | null | undefined;

/** Reads a date from the server: an ISO text, or milliseconds as a number or a text. Null for anything else. */
export function readInstant(value: Moment): Date | null {
  let date = value;
  if (typeof date === 'string') {
    // `new Date` makes a date of many texts, even of "Room 5", so it only gets those that begin with a year.
    if (/^\d{4}(-|$)/.test(date)) date = new Date(date);
    else date = /^-?\d+$/.test(date) ? Number(date) : null;
  }
  if (typeof date === 'number') date = new Date(date);
  return date && !Number.isNaN(date.getTime()) ? date : null;
}

const instant = (value: Moment) => readInstant(value) ?? new Date(Number.NaN);
const isValid = (date: Date) => !Number.isNaN(date.getTime());
const MINUTE = 60_000;
const SINCE_1986 = Date.UTC(1985, 11, 31, 18, 30);

/**
 * The instant whose UTC fields show the school's wall clock. Nepal's clocks went from 05:30 to 05:45 ahead of UTC on
 * the first day of 1986 and have not been changed since. This costs a cheap phone far less than a formatter does.
 */
export function wallClock(value: Moment) {
  const time = instant(value).getTime();
  return new Date(time + (time < SINCE_1986 ? 330 : 345) * MINUTE);
}

/** "05" */
export const twoDigits = (number: number) => String(number).padStart(2, '0');

function clockText(clock: Date) {
  if (!isValid(clock)) return '';
  const hour = clock.getUTCHours();
  return `${twoDigits(hour % 12 || 12)}:${twoDigits(clock.getUTCMinutes())} ${hour < 12 ? 'AM' : 'PM'}`;
}

/** The school's day at that instant as "YYYY-MM-DD"; empty when there is no such instant. */
export function formatKathmanduDateKey(value: Moment) {
  const clock = wallClock(value);
  return isValid(clock) ? clock.toISOString().slice(0, -'T00:00:00.000Z'.length) : '';
}

/** How far this device's clock has moved since the device was started: further while it sleeps, and whenever somebody sets the clock. */
const movement = () => Date.now() - performance.now();
let lastMovement = movement();

/** How wrong this device's clock is, as far as the app has found out. */
const found = createStore(() => ({ lead: 0 }));
export const setClockLead = (lead: number) => found.setState({ lead });
export const watchClockLead = found.subscribe;

/** By how many milliseconds this device's clock is ahead of the school's. 0 if it is right, and while nobody knows. */
export function clockLead() {
  const state = found.getState();
  const moved = movement() - lastMovement;
  lastMovement += moved;
  // Sleep only moves a clock forward. So if it has moved back, or forward by just what it was behind, somebody has put it right. Nobody
  // needs to be told, since the school's time stays the same.
  if (moved < -MINUTE || Math.abs(moved + state.lead) < MINUTE) state.lead = 0;
  return state.lead;
}
/** The present moment by the school's clock. */
export const schoolNow = () => new Date(Date.now() - clockLead());

export const kathmanduTodayKey = () => formatKathmanduDateKey(schoolNow());

/**
 * When a shift begins or ends on a day. The server sends the school's 09:30 as 09:30 UTC, and only the time in `clock` counts, not its
 * date.
 */
export function combineKathmanduDateWithUtcClock(day: Moment, clock: Moment) {
  const key = formatKathmanduDateKey(day);
  const time = instant(clock);
  if (!key || !isValid(time)) return new Date(Number.NaN);
  return schoolMoment(key, time.toISOString().slice(-13, -5));
}

/** The point in time at which the school's clock shows `time` on a day such as "2025-06-01". */
export const schoolMoment = (day: string, time = '00:00:00') => new Date(`${day}T${time}${SCHOOL_UTC_OFFSET}`);

/** "09:30 AM" on the school's wall clock. */
export const formatKathmanduTime = (value: Moment) => clockText(wallClock(value));

/** "09:30 AM" of a shift time, which the server sends as 09:30 UTC. */
export const formatUtcClockTime = (value: Moment) => clockText(instant(value));

/** The minutes from midnight to a time such as "13:00", "13:00:00" or "01:15 PM"; undefined for any other text. */
export function clockMinutes(text: string | null | undefined) {
  const [, hours, minutes, half] = /^\s*(\d{1,2}):(\d\d)(?::\d\d)?\s*(AM|PM)?\s*$/i.exec(text ?? '') ?? [];
  const [hour, minute] = [Number(hours), Number(minutes)];
  if (!hours || minute > 59 || (half ? hour < 1 || hour > 12 : hour > 23)) return undefined;
  if (!half) return hour * 60 + minute;
  return ((hour % 12) + (half.toUpperCase() === 'PM' ? 12 : 0)) * 60 + minute;
}

const formatters = new Map<string, Intl.DateTimeFormat>();
const FIELD = /"(weekday|year|month|day|dayPeriod|hour|minute|second|fractionalSecondDigits|dateStyle|timeStyle)":/;
const EVERYTHING = {
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
  second: 'numeric',
} as const;

/** Date and time in US English, or the parts that the options name. Formatters are kept, since making one takes a phone long. */
export function formatKathmanduDateTime(value: Moment, options: Intl.DateTimeFormatOptions = {}) {
  const date = instant(value);
  if (!isValid(date)) return '';
  const key = JSON.stringify(options);
  let formatter = formatters.get(key);
  if (!formatter) {
    const fields = FIELD.test(key) ? options : { ...EVERYTHING, ...options };
    formatter = new Intl.DateTimeFormat('en-US', { timeZone: SCHOOL_TIME_ZONE, ...fields });
    formatters.set(key, formatter);
  }
  // Some platforms set a narrow space before AM and PM.
  return formatter.format(date).replace(/\u202f/g, ' ');
}
