import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import { Colors } from '@/ui/tokens';
import { type DayRecord, recordOfDay } from '../records';

/** The states of a teacher's day, named as the server does, and how they are shown. */
export const STATUSES = {
  present: { label: 'Present', icon: CircleCheck, color: Colors.success },
  absent: { label: 'Absent', icon: Clock, color: Colors.error },
  'Not done yet': { label: 'Not Done Yet', icon: Clock, color: '#6B7280' },
} as const;
export type Status = keyof typeof STATUSES;

type Text = string | null;
export type Teacher = {
  teacherId: Text;
  customId: Text;
  fullName: Text;
  attendance: DayRecord | readonly DayRecord[] | null;
};

/** What is known about a teacher on a day such as "2025-06-02". Records of other days don't count, and are never changed. */
export function teacherDay({ teacherId, customId, fullName, attendance }: Teacher, day: string) {
  const record = recordOfDay(attendance, day) ?? {};
  const status: Status = record.status === 'present' || record.status === 'absent' ? record.status : 'Not done yet';
  const isIn = record.hasPunchedIn || status === 'present' || record.attendanceId;
  /** The punch that the teacher makes next; undefined after "Punch Out". */
  const punch = record.hasPunchedOut ? undefined : isIn ? 'Punch Out' : 'Punch In';
  return { id: teacherId ?? '', name: fullName ?? '', customId, day, record, status, punch } as const;
}
export type TeacherDay = ReturnType<typeof teacherDay>;

/** The input for a punch that the office makes for a teacher. A punch turns an absent teacher into a present one. */
export function punchOf({ id, day, record: { attendanceId, status }, punch }: TeacherDay, now: string) {
  const leaving = punch === 'Punch Out';
  return {
    teacherId: id,
    ...(attendanceId && { attendanceId }),
    date: day,
    ...(leaving ? { punchOutTime: now } : { punchInTime: now }),
    status: leaving && status && status !== 'absent' ? status : 'present',
  };
}
