import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import { Colors } from '@/ui/tokens';
import { type DayRecord, recordOfDay } from '../records';

/** The words of a teacher's day, in the order of the filters. */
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

/** A teacher on a day such as "2025-06-02". What is stored for other days says nothing about it, and is never changed. */
export function teacherDay({ teacherId, customId, fullName, attendance }: Teacher, day: string) {
  const record = recordOfDay(attendance, day) ?? {};
  const status: Status = record.status === 'present' || record.status === 'absent' ? record.status : 'Not done yet';
  const isIn = record.hasPunchedIn || status === 'present' || record.attendanceId;
  /** What comes next; nothing after a whole day. */
  const punch = record.hasPunchedOut ? undefined : isIn ? 'Punch Out' : 'Punch In';
  return { id: teacherId ?? '', name: fullName ?? '', customId, day, record, status, punch } as const;
}
export type TeacherDay = ReturnType<typeof teacherDay>;

/** What the office sends for a teacher who comes or goes now. Who was absent is present from then on. */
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
