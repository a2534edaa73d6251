import Check from 'lucide-react-native/icons/check';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Users from 'lucide-react-native/icons/users';
import X from 'lucide-react-native/icons/x';
import type { ResultOf } from '@/api/graphql';
import type { GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE } from '@/api/teacher';
import { recordsOf } from '../records';

/** The marks of a day's register, in the order in which taps go through them. */
export const DAY_MARKS = ['not_marked', 'present', 'absent', 'late'] as const;
/** "other" stands for a word that the register doesn't know, such as "excused". The server keeps it until somebody gives another mark. */
export type DayMark = (typeof DAY_MARKS)[number] | 'other';

const absent = { label: 'Absent', icon: X, color: '#F44336', text: '#C62828', ground: '#FFEBEE' } as const;
/** The look of a row with each mark. `color` is for its edge and icon, `text` and `ground` are for its words and background. */
export const dayMarks = {
  not_marked: { label: 'Not Marked', icon: Users, color: '#9E9E9E', text: '#424242', ground: '#F8F9FA' },
  present: { label: 'Present', icon: Check, color: '#4CAF50', text: '#2E7D32', ground: '#E8F5E8' },
  absent,
  late: { label: 'Late', icon: CircleAlert, color: '#FF9800', text: '#BF360C', ground: '#FFF3E0' },
  other: absent,
} as const;

type Answer = NonNullable<ResultOf<typeof GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE>>;
export type DayStudent = NonNullable<NonNullable<Answer['getStudentsAttendanceClassTeacherWise']>['data']>[number];

const STORED = new Map<string, DayMark>([
  ['present', 'present'],
  ['p', 'present'],
  ['absent', 'absent'],
  ['a', 'absent'],
  ['late', 'late'],
  ['l', 'late'],
  ['not_marked', 'not_marked'],
  ['n', 'not_marked'],
  ['n/a', 'not_marked'],
]);

/** The student's record of the day that was asked for. */
export const recordOf = ({ attendance }: DayStudent) => recordsOf(attendance)[0];

export function markOfStudent(student: DayStudent) {
  const word = recordOf(student)?.status?.trim().toLowerCase();
  return word ? (STORED.get(word) ?? 'other') : null;
}

/** The codes in which a save sends the marks. Marks without a code aren't sent. */
export const DAY_CODES: Partial<Record<DayMark, string>> = { present: 'p', absent: 'a', late: 'l' };
