import type { ResultOf } from '@/api/graphql';
import type { GET_EXAM_ROUTINE_FOR_STUDENT_CLASS } from '@/api/shared';
import { nepaliDay } from '@/calendar/DayButton';
import { stepDay } from '@/calendar/months';
import { readInstant } from '@/calendar/NepaliDate';
import { clockMinutes, formatKathmanduDateKey, formatKathmanduDateTime } from '@/core/schoolTime';

export type ExamRoutineRecord = NonNullable<
  ResultOf<typeof GET_EXAM_ROUTINE_FOR_STUDENT_CLASS>['getExamRoutineForStudentClass']
>;
/** A paper, or a holiday between them. */
export type ExamScheduleEntry = NonNullable<ExamRoutineRecord['schedules']>[number];

/** Sorts behind every day and every time. */
const LAST = '~';

/**
 * The papers day by day, in the order of their times. `examDate` is the day after the paper. Papers without a readable day come
 * last, under "Invalid Date".
 */
export function groupRoutineByDay<Entry extends ExamScheduleEntry>(schedules: readonly Entry[]) {
  const sorted = schedules
    .map((entry) => {
      const day = formatKathmanduDateKey(readInstant(entry.examDate)) || LAST;
      const minutes = clockMinutes(String(entry.startTime ?? ''));
      return { entry, day, at: `${day} ${minutes === undefined ? LAST : String(minutes).padStart(4, '0')}` };
    })
    .sort((one, other) => (one.at < other.at ? -1 : Number(one.at > other.at)));
  const days = new Map<string, Entry[]>();
  for (const { entry, day } of sorted) days.set(day, [...(days.get(day) ?? []), entry]);
  return Array.from(days, ([examDay, entries]) => {
    if (examDay === LAST) return { label: 'Invalid Date', weekday: '', entries };
    const day = stepDay(examDay, -1);
    return { label: nepaliDay(day), weekday: formatKathmanduDateTime(day, { weekday: 'long' }), entries };
  });
}

/** Always the same colour for the same subject, by a hash of 32 bits. */
export function subjectColour(name: string, palette: readonly string[]) {
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = (Math.imul(31, hash) + name.charCodeAt(at)) | 0;
  return palette[Math.abs(hash) % palette.length];
}
