import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useNow, useToday } from '@/core/clock';
import { clockMinutes, formatKathmanduTime } from '@/core/schoolTime';
import type { Asked } from '@/data/ask';
import { joinParts } from '@/ui/text';

export type Name = string | null | undefined;
export type Time = string | number | null | undefined;
export type Times = { startTime: Time; endTime: Time };

const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

/** The weekday of a "YYYY-MM-DD" as routines write it. */
const weekdayOf = (day: string) => WEEKDAYS[new Date(day).getUTCDay()] ?? '';

const SIX = 6 * 60;
const NOON = 12 * 60;

/** Minutes since midnight. Hardly a school begins before six: "01:45" is a time after noon, unless "AM" stands behind it. */
export function minutesOf(time: Time) {
  const text = String(time ?? '');
  const minutes = clockMinutes(text);
  return minutes !== undefined && minutes < SIX && !/am/i.test(text) ? minutes + NOON : minutes;
}

/** By their times. What has none that can be read stays behind the one before it. */
export function inOrder<One extends Times>(list: readonly One[]): One[] {
  let last = 0;
  const timed = list.map((one) => {
    last = minutesOf(one.startTime) ?? last;
    return { one, start: last };
  });
  return timed.sort((a, b) => a.start - b.start).map(({ one }) => one);
}

type Days = { days?: readonly string[] | null };
type Period<Subject> = Times & { subjects?: readonly Subject[] | null };
type Routine<One> = { periods?: readonly One[] | null } | null | undefined;

/**
 * Today's lessons of a routine, with only what is taught today in them, the first one that has not ended, and the minutes since
 * midnight.
 */
export function useLessons<Subject extends Days, One extends Period<Subject>>(routine: Routine<One & Period<Subject>>) {
  const weekday = weekdayOf(useToday());
  const now = clockMinutes(formatKathmanduTime(useNow())) ?? 0;
  const lessons = inOrder(routine?.periods ?? []).flatMap((period) => {
    const subjects = (period.subjects ?? []).filter(({ days }) => !days?.length || days.includes(weekday));
    return subjects.length ? [{ ...period, subjects }] : [];
  });
  const next = lessons.find(({ startTime, endTime }) => (minutesOf(endTime) ?? minutesOf(startTime) ?? now + 1) > now);
  return { lessons, next, now };
}

/** "10:15 AM – 11:00 AM", or what is known of it. */
export const timesOf = ({ startTime, endTime }: Times, dash = ' – ') => joinParts([startTime, endTime], dash);

/** "Period 1 · 10:15 AM – 11:00 AM" */
export const periodLine = (period: Times & { periodName: Name }, dash?: string) =>
  joinParts([period.periodName, timesOf(period, dash)], ' · ');

const NONE = /not enrolled|\bno (routine|schedule|class)|(routine|schedule|class) (was |is )?not (found|assigned)/i;

/** The server's words when nobody has made a routine yet. Trying again would not help, as it does after other failures. */
export const withoutRoutine = ({ data, error }: Asked) =>
  !data && CombinedGraphQLErrors.is(error) && NONE.test(error.message) ? error.message : undefined;

/** What a home says of the day while there is no next lesson to show. */
export function routineLine(asked: Asked, ready: string) {
  if (asked.data || withoutRoutine(asked)) return ready;
  return asked.loading ? 'Loading schedule…' : 'Your schedule could not be loaded.';
}
