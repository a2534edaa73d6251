// What homework and assignments have in common: their records, their dates, and how to tell whether work is done, late or closed.

import type { ResultOf } from '@/api/graphql';
import type { GET_ASSIGNMENTS_FOR_STUDENT, GET_DAILY_HOMEWORK, GET_STUDENT_VACATION_HOMEWORK } from '@/api/shared';
import { formatKathmanduDateKey, type Moment, readInstant } from '@/core/schoolTime';
import { Colors, pairOf, Vivid } from '@/ui/tokens';

export { nepaliDate as formatWorkDate } from '@/calendar/written';

type RowOf<List> = List extends readonly (infer Row)[] ? Row : never;
type Daily = NonNullable<ResultOf<typeof GET_DAILY_HOMEWORK>['getDailyHomework']>;
type Vacation = NonNullable<ResultOf<typeof GET_STUDENT_VACATION_HOMEWORK>['getStudentVacationHomework']>;

export type DailyHomeworkRecord = RowOf<Daily['homeworks']>;
export type VacationHomeworkRecord = RowOf<Vacation['data']>;
export type AssignmentRecord = RowOf<ResultOf<typeof GET_ASSIGNMENTS_FOR_STUDENT>['getAssignmentsForStudent']>;

/** `fileName` is missing in files that students have handed in for an assignment. */
export type WorkFile = { fileId: string | null; fileName?: string | null; fileUrl: string | null };
export type WorkSubmission = Pick<
  RowOf<DailyHomeworkRecord['submissions']>,
  'submissionId' | 'submissionDate' | 'marks' | 'remarks' | 'status'
> & { files: WorkFile[] | null };

export const VACATION_TYPES = { summer: 'Summer Vacation', winter: 'Winter Vacation', other: 'Other' } as const;
export type VacationType = keyof typeof VACATION_TYPES;

// ---- days ----

const DAY = 86_400_000;

/**
 * Days until the end, rounded up: 1 in the last 24 hours before the end, 0 in the first 24 hours after it. Null if the end can't be read.
 */
export function dueDaysLeft(end: Moment, now: Date) {
  const instant = readInstant(end);
  // `Math.ceil` gives -0 in the first 24 hours after the end; `|| 0` makes that a plain 0.
  return instant && (Math.ceil((instant.getTime() - now.getTime()) / DAY) || 0);
}

/** Picks `late` for work whose end has passed, `soon` up to 3 days before the end, and `later` before that. */
const byDaysLeft = <Look>(days: number, [late, soon, later]: readonly [Look, Look, Look]) =>
  days < 0 ? late : days <= 3 ? soon : later;

const STRONG = [Vivid.red, Vivid.orange, Vivid.green] as const;

export type DueBadge = { text: string; colors: readonly [ground: string, ink: string] };

/** The badge on a student's homework, such as "Due in 2d". */
export const studentDueBadge = (days: number): DueBadge => ({
  text: days ? byDaysLeft(days, ['Overdue', `Due in ${days}d`, `${days}d left`]) : 'Due Today',
  colors: byDaysLeft(days, [pairOf('rose'), pairOf('amber'), pairOf('emerald')]),
});

/** The badge on a child's homework for parents, such as "Due Tomorrow". */
export const parentDueBadge = (days: number): DueBadge => ({
  text: days < 0 ? 'Overdue' : (['Due Today', 'Due Tomorrow'][days] ?? `Due in ${days} days`),
  colors: [byDaysLeft(days, STRONG), Colors.surface],
});

/** The status at the top of a homework's page. */
export const homeworkStatus = (days: number | null) => ({
  text: days !== null && days < 0 ? 'Overdue' : 'Active',
  color: byDaysLeft(days ?? Number.POSITIVE_INFINITY, STRONG),
});

// ---- handing in ----

type WithSubmissions = { submissions: readonly Pick<WorkSubmission, 'status'>[] | null };

/** Whether a homework is done: every submission counts, whatever its status is. */
export const hasSubmissions = ({ submissions }: WithSubmissions) => !!submissions?.length;
/** Whether an assignment is done: only a submission with the status "submitted" counts. */
export const isDone = ({ submissions }: WithSubmissions) => !!submissions?.some(({ status }) => status === 'submitted');

/** Whether it is too late to hand in an assignment: it closes at the end of its due day in Kathmandu. Homework never closes. */
export function isClosed({ dueDate }: { dueDate?: Moment }, now: Date) {
  const due = formatKathmanduDateKey(dueDate);
  return !!due && due < formatKathmanduDateKey(now);
}

const handedInAt = ({ submissionDate }: WorkSubmission) =>
  readInstant(submissionDate)?.getTime() ?? Number.NEGATIVE_INFINITY;

/**
 * Numbers the submissions of a work as attempts. The newest comes first and has the highest number. Submissions without a readable date
 * come last, in the server's order.
 */
export const attemptsOf = (submissions: readonly WorkSubmission[] | null) =>
  [...(submissions ?? [])]
    .sort((a, b) => handedInAt(b) - handedInAt(a) || 0)
    .map((submission, at, all) => ({ ...submission, attempt: all.length - at }));

type Amount = string | number | null;

export const hasPoints = (points: Amount) => Number(points) > 0;

/** "8 / 10", or "8" if the work has no points. Null if the submission has no marks yet; 0 is a mark. */
export const scoreOf = (marks: Amount, points: Amount) =>
  marks === null || marks === '' ? null : `${marks}${hasPoints(points) ? ` / ${points}` : ''}`;
