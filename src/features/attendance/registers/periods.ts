/*
 * Derives the types of class periods and their students from the query results and holds the
 * marks, colours and small conversions for them. Statuses and states from the server pass through
 * `readMark` and `getStateStyle`, which both have an answer for words they don't know.
 */
import type { ResultOf } from '@/api/graphql';
import type { GET_CLASS_PERIOD_ATTENDANCE_ROSTER, GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY } from '@/api/teacher';
import { joinParts } from '@/ui/text';
import { Colors, Tones } from '@/ui/tokens';

type Periods = NonNullable<
  ResultOf<typeof GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY>['getMyClassPeriodAttendanceToday']
>['periods'];
export type ClassPeriod = NonNullable<Periods>[number];
type Roster = NonNullable<
  ResultOf<typeof GET_CLASS_PERIOD_ATTENDANCE_ROSTER>['getClassPeriodAttendanceRoster']
>['students'];
export type PeriodStudent = NonNullable<Roster>[number];

export const classLine = ({ className, sectionName }: ClassPeriod) => joinParts([className, sectionName], ' – ');

/** The marks of a class period, in the order in which taps go through them. */
export const PERIOD_MARKS = ['present', 'absent', 'late'] as const;
export type PeriodMark = (typeof PERIOD_MARKS)[number];

export const periodMarks = {
  present: { label: 'Present', text: '#166534', ground: '#DCFCE7', edge: '#86EFAC' },
  absent: { label: 'Absent', text: Tones.red.ink, ground: '#FEE2E2', edge: '#FCA5A5' },
  late: { label: 'Late', text: Tones.amber.ink, ground: Tones.amber.bg, edge: '#FCD34D' },
} as const;

/**
 * Gives an id and mark pair that can serve as a map entry. The comparison is exact, so "Present"
 * with a capital, like a missing status, gives null and not a mark.
 */
export const readMark = ({ studentId, status }: PeriodStudent) =>
  [studentId ?? '', PERIOD_MARKS.find((mark) => mark === status) ?? null] as const;

/**
 * The look of a state that is missing or not in `STATES`.
 */
const PENDING = { text: Tones.amber.ink, ground: Tones.amber.bg };
/**
 * The keys must be in lower case, because `getStateStyle` lowers the state before it looks it up:
 * "SUBMITTED" finds "submitted".
 */
const STATES = new Map([
  ['open', { text: '#166534', ground: '#DCFCE7' }],
  ['submitted', { text: Tones.blue.ink, ground: Tones.blue.bg }],
  ['closed', { text: Colors.textSecondary, ground: Tones.slate.bg }],
]);
export const getStateStyle = (state: string | null | undefined) => STATES.get(state?.toLowerCase() ?? '') ?? PENDING;

/** A student with the field names that `sortStudents` expects. */
export const asSortable = ({ studentFirstName, studentLastName, studentRollNumber }: PeriodStudent) => ({
  firstName: studentFirstName,
  lastName: studentLastName,
  rollNumber: studentRollNumber,
});
