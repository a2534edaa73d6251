import { readInstant } from '@/calendar/NepaliDate';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';

type Text = string | null;
type AttendanceRecord = { attendanceId?: Text; status?: Text; attendanceDate?: Moment };
type Attendance = AttendanceRecord | readonly AttendanceRecord[] | null | undefined;

/** Some servers send a person's only record alone instead of in a list. */
export const recordsOf = (attendance: Attendance): AttendanceRecord[] => [attendance ?? []].flat();

/** The record of the day, a key such as "2025-06-02"; those of other days say nothing about it. */
export const recordOfDay = (attendance: Attendance, day: string) =>
  recordsOf(attendance).find((record) => formatKathmanduDateKey(readInstant(record.attendanceDate)) === day);
