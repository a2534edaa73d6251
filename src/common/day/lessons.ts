import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useNow, useToday } from '@/core/clock';
import { clockMinutes, formatKathmanduTime } from '@/core/schoolTime';
import type { Asked } from '@/data/ask';
import { joinParts } from '@/ui/text';

export type Name = string | null | undefined;
export type Time = string | number | null | undefined;
export type Times = { startTime: Time; endTime: Time };

const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

/** The weekday of a "YYYY-MM-DD", written as in the server's routines. */
const weekdayOf = (day: string) => WEEKDAYS[new Date(day).getUTCDay()] ?? '';

const SIX_OCLOCK = 6 * 60;
const NOON = 12 * 60;

/** Minutes since midnight. Hardly any school begins before six, so "01:45" means the afternoon, unless it says "AM". */
export function minutesOf(time: Time) {
  const text = String(time ?? '');
  const minutes = clockMinutes(text);
  return minutes !== undefined && minutes < SIX_OCLOCK && !/am/i.test(text) ? minutes + NOON : minutes;
}

/** Sorts periods by their times. A period without a readable time stays behind the one before it. */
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
 * Today's lessons of a routine, each with only the subjects that are taught today. Also gives the first lesson that has not ended, and
 * the time now in minutes since midnight.
 */
export function useLessons<Subject extends Days, One extends Period<Subject>>(routine: Routine<One & Period<Subject>>) {
  const weekday = weekdayOf(useToday());
  const now = clockMinutes(formatKathmanduTime(useNow())) ?? 0;
  const lessons = inOrder(routine?.periods ?? []).flatMap((period) => {
    const subjects = (period.subjects ?? []).filter(({ days }) => !days?.length || days.includes(weekday));
    return subjects.length ? [{ ...period, subjects }] : [];
  });
  const next = lessons.find(({ startTime, endTime }) => {
    const end = minutesOf(endTime) ?? minutesOf(startTime);
    return end === undefined || end > now;
  });
  return { lessons, next, now };
}

/** "10:15 AM – 11:00 AM", or only one of the two when the other is missing. */
export const timesOf = ({ startTime, endTime }: Times, dash = ' – ') => joinParts([startTime, endTime], dash);

/** "Period 1 · 10:15 AM – 11:00 AM" */
export const periodLine = (period: Times & { periodName: Name }, dash?: string) =>
  joinParts([period.periodName, timesOf(period, dash)], ' · ');

const NONE = /not enrolled|\bno (routine|schedule|class)|(routine|schedule|class) (was |is )?not (found|assigned)/i;

/** The server's message when nobody has made a routine yet. Such a failure gets no "Try Again", which would not help. */
export const withoutRoutine = ({ data, error }: Asked) =>
  !data && CombinedGraphQLErrors.is(error) && NONE.test(error.message) ? error.message : undefined;

/** The line on a home when there is no next lesson to show: `ready` once the server has answered, even if there is no routine. */
export function routineLine(asked: Asked, ready: string) {
  if (asked.data || withoutRoutine(asked)) return ready;
  return asked.loading ? 'Loading schedule…' : 'Your schedule could not be loaded.';
}
