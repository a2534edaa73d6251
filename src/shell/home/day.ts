import { joinParts } from '@/ui/text';

const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

/** The weekday of a "YYYY-MM-DD" as routines write it. */
export const weekdayOf = (day: string) => WEEKDAYS[new Date(day).getUTCDay()] ?? '';

type Routine<Period> = { periods?: readonly Period[] | null } | null | undefined;
type Days = { days?: readonly string[] | null };

/** The periods in which something is taught on the weekday, with only that in them, as the school orders them. */
export const todaysPeriods = <Subject extends Days, Period extends { subjects?: readonly Subject[] | null }>(
  routine: Routine<Period & { subjects?: readonly Subject[] | null }>,
  weekday: string,
) =>
  (routine?.periods ?? []).flatMap((period) => {
    const subjects = (period.subjects ?? []).filter(({ days }) => !days?.length || days.includes(weekday));
    return subjects.length ? [{ ...period, subjects }] : [];
  });

export type Name = string | null | undefined;
export type Time = string | number | null | undefined;
export type Times = { startTime: Time; endTime: Time };

/** "10:15 AM – 11:00 AM", or what is known of it. */
export const timesOf = ({ startTime, endTime }: Times, dash = ' – ') => joinParts([startTime, endTime], dash);

/** "Period 1 · 10:15 AM – 11:00 AM" */
export const periodLine = (period: Times & { periodName: Name }, dash?: string) =>
  joinParts([period.periodName, timesOf(period, dash)], ' · ');
