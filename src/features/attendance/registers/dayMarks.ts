import Check from 'lucide-react-native/icons/check';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Users from 'lucide-react-native/icons/users';
import X from 'lucide-react-native/icons/x';
import type { ResultOf } from '@/api/graphql';
import type { GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE } from '@/api/teacher';

/** In the order in which taps go through them. */
export const DAY_MARKS = ['not_marked', 'present', 'absent', 'late'] as const;
export type DayMark = (typeof DAY_MARKS)[number];

/** Edge and icon, text and ground of each mark. */
export const dayMarks = {
  not_marked: { label: 'Not Marked', icon: Users, color: '#9E9E9E', text: '#424242', ground: '#F8F9FA' },
  present: { label: 'Present', icon: Check, color: '#4CAF50', text: '#2E7D32', ground: '#E8F5E8' },
  absent: { label: 'Absent', icon: X, color: '#F44336', text: '#C62828', ground: '#FFEBEE' },
  late: { label: 'Late', icon: CircleAlert, color: '#FF9800', text: '#BF360C', ground: '#FFF3E0' },
} as const;

type Answer = NonNullable<ResultOf<typeof GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE>>;
export type DayStudent = NonNullable<NonNullable<Answer['getStudentsAttendanceClassTeacherWise']>['data']>[number];

const STORED = new Map<string, DayMark>([
  ['', 'absent'],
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

/** The student's record of the day. Some servers send it alone, others in a list. */
export const recordOf = ({ attendance }: DayStudent) => [attendance ?? []].flat()[0];
const wordOf = (student: DayStudent) => recordOf(student)?.status?.trim().toLowerCase() ?? '';

/** Who has no mark counts as absent, and so does a word that this register doesn't know. */
export const markOfStudent = (student: DayStudent): DayMark => STORED.get(wordOf(student)) ?? 'absent';

/** A mark such as "excused" stays on the server until the teacher gives another one. */
export const isForeign = (student: DayStudent) => !STORED.has(wordOf(student));

/** What a save writes. */
export const DAY_CODES: Partial<Record<DayMark, string>> = { present: 'p', absent: 'a', late: 'l' };
