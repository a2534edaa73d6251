import { Text, View } from 'react-native';
import { readInstant } from '@/calendar/NepaliDate';
import { useToday } from '@/core/clock';
import { formatKathmanduDateKey, formatKathmanduTime } from '@/core/schoolTime';
import { useAsk } from '@/ui/data';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { GET_STUDENT_DUAL_TODAY } from '../documents';

/** When the child came to school today and when it left; nothing where the school doesn't write that down. */
export function StudentDualTodayCard({ studentId }: { studentId: string }) {
  const today = useToday();
  const { data } = useAsk({ query: GET_STUDENT_DUAL_TODAY, variables: { studentId } });
  const record = data?.getStudentDualAttendanceToday;
  if (record?.mode !== 'DUAL') return null;
  const { inStatus, outStatus, minutesOnCampus } = record;
  const [inTime = null, outTime = null] = [record.inTime, record.outTime].map(readInstant);
  // What the phone remembers of yesterday must not tell a parent that the child is at school.
  if ([inTime, outTime].some((time) => time && formatKathmanduDateKey(time) !== today)) return null;

  const minutes = Number(minutesOnCampus);
  const half = (title: string, status: string | null, time: Date | null) => (
    <View accessible style={{ flex: 1, gap: 2, paddingHorizontal: Spacing.sm }}>
      <Text style={{ fontSize: FontSize.xs, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>
        {title}
      </Text>
      <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.text }}>
        {status || 'Pending'}
      </Text>
      <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
        {formatKathmanduTime(time) || 'Not recorded'}
      </Text>
    </View>
  );
  return (
    <View style={{ gap: Spacing.sm, padding: Spacing.md, borderRadius: Radius.md, backgroundColor: '#ECFDF5' }}>
      <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: '#065F46' }}>Today at school</Text>
      <View style={{ flexDirection: 'row' }}>
        {half('SCHOOL IN', inStatus, inTime)}
        <View style={{ width: 1, backgroundColor: '#A7F3D0' }} />
        {half('SCHOOL OUT', outStatus, outTime)}
      </View>
      {minutesOnCampus == null ? null : (
        <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
          {`Time on campus: ${Math.floor(minutes / 60)}h ${minutes % 60}m`}
        </Text>
      )}
    </View>
  );
}
