import { readInstant } from '@/calendar/NepaliDate';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';

type Text = string | null;
/** Punches are there for teachers alone, and not in every answer. */
export type DayRecord = {
  attendanceId?: Text;
  status?: Text;
  attendanceDate?: Moment;
  hasPunchedIn?: boolean | null;
  hasPunchedOut?: boolean | null;
  puchInTime?: Moment;
  punchOutTime?: Moment;
};
type Attendance = DayRecord | readonly DayRecord[] | null | undefined;

/** Some servers send a person's only record alone instead of in a list. */
export const recordsOf = (attendance: Attendance): DayRecord[] => [attendance ?? []].flat();

/** The record of the day, a key such as "2025-06-02"; those of other days say nothing about it. */
export const recordOfDay = (attendance: Attendance, day: string) =>
  recordsOf(attendance).find((record) => formatKathmanduDateKey(readInstant(record.attendanceDate)) === day);
