// What homework and assignments have in common: their records, their days, and when one is done, late or closed.

import type { ResultOf } from '@/api/graphql';
import type { GET_ASSIGNMENTS_FOR_STUDENT, GET_DAILY_HOMEWORK, GET_STUDENT_VACATION_HOMEWORK } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { Colors, pairOf, Vivid } from '@/ui/tokens';

export { nepaliDate as formatWorkDate } from '@/calendar/written';

type RowOf<List> = List extends readonly (infer Row)[] ? Row : never;
type Daily = NonNullable<ResultOf<typeof GET_DAILY_HOMEWORK>['getDailyHomework']>;
type Vacation = NonNullable<ResultOf<typeof GET_STUDENT_VACATION_HOMEWORK>['getStudentVacationHomework']>;

export type DailyHomeworkRecord = RowOf<Daily['homeworks']>;
export type VacationHomeworkRecord = RowOf<Vacation['data']>;
export type AssignmentRecord = RowOf<ResultOf<typeof GET_ASSIGNMENTS_FOR_STUDENT>['getAssignmentsForStudent']>;

/** The files that students hand in for an assignment have no name. */
export type WorkFile = { fileId: string | null; fileName?: string | null; fileUrl: string | null };
export type WorkSubmission = Pick<
  RowOf<DailyHomeworkRecord['submissions']>,
  'submissionId' | 'submissionDate' | 'marks' | 'remarks' | 'status'
> & { files: WorkFile[] | null };

export const VACATION_TYPES = { summer: 'Summer Vacation', winter: 'Winter Vacation', other: 'Other' } as const;
export type VacationType = keyof typeof VACATION_TYPES;

// ---- days ----

const DAY = 86_400_000;

/** 1 within the last day before the end, 0 within the first one after it. Null without a readable end. */
export function dueDaysLeft(end: Moment, now: Date) {
  const instant = readInstant(end);
  // The last day begins with -0.
  return instant && (Math.ceil((instant.getTime() - now.getTime()) / DAY) || 0);
}

/** One of three: late, soon or later. */
const step = <Look>(days: number, [late, soon, later]: readonly [Look, Look, Look]) =>
  days < 0 ? late : days <= 3 ? soon : later;

const STRONG = [Vivid.red, Vivid.orange, Vivid.green] as const;

export type DueBadge = { text: string; colors: readonly [ground: string, ink: string] };

/** How many days a student has left. */
export const studentDueBadge = (days: number): DueBadge => ({
  text: days ? step(days, ['Overdue', `Due in ${days}d`, `${days}d left`]) : 'Due Today',
  colors: step(days, [pairOf('rose'), pairOf('amber'), pairOf('emerald')]),
});

/** The same for parents. */
export const parentDueBadge = (days: number): DueBadge => ({
  text: days < 0 ? 'Overdue' : (['Due Today', 'Due Tomorrow'][days] ?? `Due in ${days} days`),
  colors: [step(days, STRONG), Colors.surface],
});

/** The state that heads the page of a homework. */
export const homeworkStatus = (days: number | null) => ({
  text: days !== null && days < 0 ? 'Overdue' : 'Active',
  color: step(days ?? Number.POSITIVE_INFINITY, STRONG),
});

// ---- handing in ----

type WithSubmissions = { submissions: readonly Pick<WorkSubmission, 'status'>[] | null };

/** A homework is done with whatever has been handed in, an assignment only with what counts as submitted. */
export const hasSubmissions = ({ submissions }: WithSubmissions) => !!submissions?.length;
export const isDone = ({ submissions }: WithSubmissions) => !!submissions?.some(({ status }) => status === 'submitted');

/** An assignment closes at the end of its due day in Kathmandu. Homework never does. */
export function isClosed({ dueDate }: { dueDate?: Moment }, now: Date) {
  const due = formatKathmanduDateKey(readInstant(dueDate));
  return !!due && due < formatKathmanduDateKey(now);
}

const handedInAt = ({ submissionDate }: WorkSubmission) =>
  readInstant(submissionDate)?.getTime() ?? Number.NEGATIVE_INFINITY;

/** The newest first, with the highest number. Those without a readable date come last, as the server has them. */
export const attemptsOf = (submissions: readonly WorkSubmission[] | null) =>
  [...(submissions ?? [])]
    .sort((a, b) => handedInAt(b) - handedInAt(a) || 0)
    .map((submission, at, all) => ({ ...submission, attempt: all.length - at }));

type Amount = string | number | null;

export const hasPoints = (points: Amount) => Number(points) > 0;

/** "8 / 10", or "8" where the work has no points. Null before there are marks; 0 are some. */
export const scoreOf = (marks: Amount, points: Amount) =>
  marks === null || marks === '' ? null : `${marks}${hasPoints(points) ? ` / ${points}` : ''}`;
