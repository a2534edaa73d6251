import type { ResultOf } from '@/api/graphql';
import type { GET_CALENDAR_EVENTS_BY_NEPALI_MONTH } from '@/api/shared';
import { shortDay } from '@/calendar/written';
import { roleKey } from '@/core/roles';
import { readInstant } from '@/core/schoolTime';
import { RoleColors } from '@/ui/tokens';
import { schoolClock } from './months';

type Moment = string | number | null | undefined;
/** Anything that lasts from one day to another; without an end it lasts one day. */
export type Dated = { startDate?: Moment; endDate?: Moment };

type EventsAnswer = NonNullable<ResultOf<typeof GET_CALENDAR_EVENTS_BY_NEPALI_MONTH>['getCalendarEventsByNepaliMonth']>;
export type CalendarEvent = NonNullable<EventsAnswer['calanderEvent']>[number];

/** Whether a date tells the time of day too. The server writes a day alone as its midnight in UTC. */
export function hasTime(value: Moment) {
  const moment = readInstant(value);
  return moment !== null && moment.getTime() % 86_400_000 !== 0;
}

/** Reads when an event or a holiday begins or ends, by the school's clock. */
export function readTime(value: Moment) {
  const moment = readInstant(value);
  // A time without a zone is written in the school's time already.
  const isPlain = typeof value === 'string' && /T[\d:.]+$/.test(value);
  return moment && (isPlain ? moment : schoolClock(moment));
}

const midnight = (moment: Date) => new Date(moment.getFullYear(), moment.getMonth(), moment.getDate()).getTime();

/** Gives a list with the entry and its dates, or an empty list if a date can't be read. */
function read<Entry extends Dated>(entry: Entry) {
  const start = readTime(entry.startDate);
  const end = readTime(entry.endDate || entry.startDate);
  return start && end ? [{ entry, start, end, first: midnight(start), last: midnight(end) }] : [];
}
const entryOf = <Entry>({ entry }: { entry: Entry }) => entry;

/** Gives a function that finds the entries of a day, such as the holidays that begin, end or go on then. */
export function entriesByDay<Entry extends Dated>(entries: readonly Entry[]) {
  const known = entries.flatMap(read);
  return (day: Date) => known.filter(({ first, last }) => first <= midnight(day) && last >= midnight(day)).map(entryOf);
}

/** Sorts entries into those of today, those to come with the next one first, and those that are over with the latest one first. */
export function sortByDay<Entry extends Dated>(entries: readonly Entry[], now: Date) {
  const today = midnight(now);
  const rising = entries.flatMap(read).sort((one, other) => one.start.getTime() - other.start.getTime());
  const falling = entries.flatMap(read).sort((one, other) => other.end.getTime() - one.end.getTime());
  return {
    current: rising.filter(({ first, last }) => first <= today && last >= today).map(entryOf),
    upcoming: rising.filter(({ first }) => first > today).map(entryOf),
    past: falling.filter(({ first, last }) => first <= today && last < today).map(entryOf),
  };
}

/** "Apr 14, 2025", or "Apr 14, 2025 - Apr 16, 2025". */
export function formatEventDateRange(event: Dated) {
  return read(event)
    .flatMap(({ start, end }) => [...new Set([shortDay(start), shortDay(end)])])
    .join(' - ');
}

export const roleAccent = (role: string | null | undefined) => RoleColors[roleKey(role)].primary;
