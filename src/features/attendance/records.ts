import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';

type Text = string | null;
/** What the school has stored for a person and a day. Only some answers about teachers have the fields for punches. */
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

/** A person's records as a list, since some servers send a single record without one. */
export const recordsOf = (attendance: Attendance): DayRecord[] => [attendance ?? []].flat();

/** The record of a day such as "2025-06-02", if there is one. An answer may hold records of other days too. */
export const recordOfDay = (attendance: Attendance, day: string) =>
  recordsOf(attendance).find((record) => formatKathmanduDateKey(record.attendanceDate) === day);
