import type { ResultOf } from '@/api/graphql';
import type { GET_EXAM_ROUTINE_FOR_STUDENT_CLASS } from '@/api/shared';
import { stepDay } from '@/calendar/months';
import { nepaliDay } from '@/calendar/written';
import { clockMinutes, formatKathmanduDateKey, formatKathmanduDateTime, type Moment } from '@/core/schoolTime';
import { joinParts } from '@/ui/text';

type StudentRoutine = NonNullable<ResultOf<typeof GET_EXAM_ROUTINE_FOR_STUDENT_CLASS>['getExamRoutineForStudentClass']>;
/** A paper, or a holiday between two papers. Only the routines for principals and teachers name the class. */
export type ExamScheduleEntry = Omit<NonNullable<StudentRoutine['schedules']>[number], 'subjectId'> & {
  className?: string | null;
  sectionName?: string | null;
};
export type ExamRoutineRecord = Omit<StudentRoutine, 'schedules'> & { schedules: ExamScheduleEntry[] | null };

export const getDayOfWeek = (day: Moment) => formatKathmanduDateTime(day, { weekday: 'long' });

/** How classes are written: `separator` stands between class and section, and `fallback` above papers without a class. */
export type ClassNames = { separator: string; fallback: string };
export const classOf = ({ className, sectionName }: ExamScheduleEntry, { separator, fallback }: ClassNames) =>
  className?.trim() ? joinParts([className, sectionName], separator) : fallback;

function grouped<Row>(rows: readonly Row[], keyOf: (row: Row) => string) {
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const group = groups.get(keyOf(row));
    if (group) group.push(row);
    else groups.set(keyOf(row), [row]);
  }
  return [...groups];
}

/** Stands for a day or a time that is missing. It is sorted after all others. */
const LAST = '~';

/**
 * Groups papers by day, and then by class, in the order of their times. The server gives the day after the paper as `examDate`. Papers
 * without a readable day come last, under "Invalid Date".
 */
export function groupRoutineByDay<Entry extends ExamScheduleEntry>(
  schedules: readonly Entry[],
  names: ClassNames = { separator: ' - ', fallback: '' },
) {
  const sorted = schedules
    .map((entry) => {
      const day = formatKathmanduDateKey(entry.examDate) || LAST;
      const minutes = clockMinutes(String(entry.startTime ?? ''));
      return { entry, day, at: `${day} ${minutes === undefined ? LAST : String(minutes).padStart(4, '0')}` };
    })
    .sort((one, other) => (one.at < other.at ? -1 : Number(one.at > other.at)));
  return grouped(sorted, (one) => one.day).map(([examDay, rows]) => {
    const entries = rows.map((one) => one.entry);
    const classes = grouped(entries, (one) => classOf(one, names)).map(([label, own]) => ({ label, entries: own }));
    if (examDay === LAST) return { label: 'Invalid Date', weekday: '', entries, classes };
    const day = stepDay(examDay, -1);
    return { label: nepaliDay(day), weekday: getDayOfWeek(day), entries, classes };
  });
}

/** The colour of a subject. It is worked out from the name, so that a subject has the same colour everywhere. */
export function subjectColour(name: string, palette: readonly string[]) {
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = (Math.imul(31, hash) + name.charCodeAt(at)) | 0;
  return palette[Math.abs(hash) % palette.length];
}
