import { formatKathmanduDateKey, twoDigits } from '@/core/schoolTime';
import { bsMonthLength, END, EPOCH, fromBs, LAST_YEAR, START_YEAR, toBs } from './bs';
import { localNoon } from './months';

const MONTH_NAMES = [
  'Baisakh',
  'Jestha',
  'Asar',
  'Shrawan',
  'Bhadra',
  'Aswin',
  'Kartik',
  'Mangsir',
  'Poush',
  'Magh',
  'Falgun',
  'Chaitra',
];

/** A BS date that can be changed. Its months count from 0, like those of `Date`; in texts they count from 1. */
export class NepaliDate {
  year!: number;
  month!: number;
  day!: number;
  timestamp!: Date;

  constructor();
  constructor(value: string | Date | NepaliDate);
  constructor(year: number, month: number, day: number);
  constructor(...args: unknown[]) {
    const [value] = args;
    if (args.length === 0) this.setEnglishDate(new Date());
    else if (args.length === 3) this.set(...(args as [number, number, number]));
    else if (args.length !== 1) throw new Error('Invalid argument syntax');
    else if (typeof value === 'string') this.parse(value);
    else if (value instanceof Date) this.setEnglishDate(value);
    else if (value instanceof NepaliDate) Object.assign(this, value);
    else throw new Error('Invalid date argument');
  }

  /** The earliest moment that has a BS date. */
  static minimum(): Date {
    return new Date(EPOCH);
  }

  /** The first moment after the last BS date of the table. */
  static maximum(): Date {
    return new Date(END);
  }

  /** Changes to the day of an AD date, and keeps the given `Date` object. If the table has no such day, it throws and changes nothing. */
  setEnglishDate(date: Date): void {
    const { year, month, day } = toBs(date);
    this.year = year;
    this.month = month - 1;
    this.day = day;
    this.timestamp = date;
  }

  getEnglishDate(): Date {
    return this.timestamp;
  }

  /** Changes to a BS date. Day 0 is the last of the month before, and month 12 the first of the next year. */
  set(year: number, month: number, day: number): void {
    this.setEnglishDate(fromBs(year, month + 1, day));
  }

  /** Reads year, month and day, separated by "-", "." or "/"; a missing month or day is the first. */
  parse(text: string): void {
    const pieces = text.split(/[-./]/, 3).map((piece) => Number.parseInt(piece, 10));
    if (pieces.some(Number.isNaN)) throw new Error('Invalid date');
    const [year, month = 1, day = 1] = pieces;
    if (year < START_YEAR || year > LAST_YEAR) throw new Error('Nepal year out of range');
    if (month < 1 || month > 12) throw new Error('Invalid nepali month must be between 1 - 12');
    const length = bsMonthLength(year, month);
    if (day < 1 || day > length) {
      throw new Error(`Invalid nepali date must be between 1 - ${length} in ${year} ${month}`);
    }
    this.set(year, month - 1, day);
  }

  setYear(year: number): void {
    this.set(year, this.month, this.day);
  }

  setMonth(month: number): void {
    this.set(this.year, month, this.day);
  }

  setDate(day: number): void {
    this.set(this.year, this.month, day);
  }

  getYear(): number {
    return this.year;
  }

  getMonth(): number {
    return this.month;
  }

  getDate(): number {
    return this.day;
  }

  getDay(): number {
    return this.timestamp.getDay();
  }

  getHours(): number {
    return this.timestamp.getHours();
  }

  getMinutes(): number {
    return this.timestamp.getMinutes();
  }

  getSeconds(): number {
    return this.timestamp.getSeconds();
  }

  getMilliseconds(): number {
    return this.timestamp.getMilliseconds();
  }

  getTime(): number {
    return this.timestamp.getTime();
  }

  format(pattern: string): string {
    return format(this, pattern);
  }

  toString(): string {
    return format(this, 'YYYY/M/D');
  }
}

/** Replaces YYYY, YY, MM, M, DD and D wherever they stand, inside words too. */
export function format({ year, month, day }: NepaliDate, pattern: string): string {
  const tokens: Record<string, string> = {
    YYYY: String(year).padStart(4, '0'),
    YY: String(year).slice(-2),
    MM: twoDigits(month + 1),
    M: String(month + 1),
    DD: twoDigits(day),
    D: String(day),
  };
  return pattern.replace(/YYYY|YY|MM?|DD?/g, (token) => tokens[token]);
}

type Value = Date | number | string | null | undefined;
type Fallback = (date: Date) => string;

function display(value: Value, fallback: Fallback | undefined, write: (date: Date) => string): string {
  const date = new Date(value ?? Number.NaN);
  try {
    if (!Number.isNaN(date.getTime())) return write(date);
  } catch (error) {
    console.error('Error parsing date:', value, error);
  }
  try {
    return fallback ? fallback(date) : 'Invalid Date';
  } catch {
    return 'Invalid Date';
  }
}

function written(date: Date): string {
  const { year, month, day } = toBs(date);
  return `${MONTH_NAMES[month - 1]} ${day}, ${year}`;
}

/** "Baisakh 1, 2082". A date outside the table is written by `fallback`, or as "Invalid Date". Never throws. */
export function formatNepaliDate(value: Value, fallback?: Fallback): string {
  return display(value, fallback, written);
}

/** "Baisakh 1, 2082 14:05". Everything else is as in `formatNepaliDate`. */
export function formatNepaliDateTime(value: Value, fallback?: Fallback): string {
  return display(
    value,
    fallback,
    (date) => `${written(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`,
  );
}

/**
 * The school's day of a date from the server, as noon in the phone's own zone: so `formatNepaliDate` writes the same day on every phone.
 * Null if the value isn't a date.
 */
export function schoolDate(value: Value): Date | null {
  const day = formatKathmanduDateKey(value);
  return day ? localNoon(day) : null;
}
