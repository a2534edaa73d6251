// The typed time of a visit, such as "2024-07-17T14:05". It means the time in Nepal, wherever the phone is.
import { type Moment, readInstant, SCHOOL_TIME_ZONE, SCHOOL_UTC_OFFSET, wallClock } from '@/core/schoolTime';
import { latinDigits } from '@/ui/text';

const MINUTES = 'YYYY-MM-DDTHH:mm'.length;

export const writeVisitTime = (moment: Date) => wallClock(moment).toISOString().slice(0, MINUTES);

/** Reads a typed time; null unless it has an existing day and a time. (`Date` would read a day alone as midnight UTC.) */
export function readVisitTime(text: string) {
  const parts = /^(\d{4})-(\d\d?)-(\d\d?)[T ]+(\d\d?):(\d\d)(?::(\d\d))?$/i.exec(latinDigits(text).trim());
  if (!parts) return null;
  const [year, month, day, hour, minute, second = '00'] = parts.slice(1).map((part) => part?.padStart(2, '0'));
  const typed = `${year}-${month}-${day}T${hour}:${minute}`;
  const moment = new Date(`${typed}:${second}${SCHOOL_UTC_OFFSET}`);
  return !Number.isNaN(moment.getTime()) && writeVisitTime(moment) === typed ? moment : null;
}

/** Writes the time of a visit in the phone's own format. */
export const showVisitTime = (value: Moment) =>
  readInstant(value)?.toLocaleString(undefined, { timeZone: SCHOOL_TIME_ZONE }) ?? 'Invalid Date';
