import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { readInstant } from '@/calendar/NepaliDate';
import { useToday } from '@/core/clock';
import { formatKathmanduDateKey, formatKathmanduTime } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { FailureLine } from '@/ui/ErrorScreen';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_STUDENT_DUAL_TODAY } from '../documents';

/**
 * When the child came to school today and when it left; nothing where the school doesn't write that down. An absent child has no time
 * that tells the day, so no answer is kept from one day to the next.
 */
export function StudentDualTodayCard(card: TodayCardProps) {
  const today = useToday();
  return <DayAtSchool key={today} {...card} today={today} />;
}

type TodayCardProps = {
  studentId: string;
  /** Once it is known whether there is a card. */
  onKnown?: () => void;
};

function DayAtSchool({ studentId, onKnown, today }: TodayCardProps & { today: string }) {
  const { data, failed } = useAsk({
    query: GET_STUDENT_DUAL_TODAY,
    variables: { studentId },
    fetchPolicy: 'no-cache',
    orNull: true,
  });
  const tell = useEffectEvent(() => onKnown?.());
  const isKnown = failed || data !== undefined;
  useEffect(() => {
    if (isKnown) tell();
  }, [isKnown]);
  // The card around it is a button, so a pull asks again.
  if (failed) return <FailureLine text="The day at school could not be loaded." />;
  const record = data?.getStudentDualAttendanceToday;
  if (record?.mode !== 'DUAL') return null;
  const { inStatus, outStatus, minutesOnCampus } = record;
  const [inTime = null, outTime = null] = [record.inTime, record.outTime].map(readInstant);
  if ([inTime, outTime].some((time) => time && formatKathmanduDateKey(time) !== today)) return null;

  const minutes = Number(minutesOnCampus);
  const half = (title: string, status: string | null, time: Date | null) => (
    <View accessible style={{ flex: 1, gap: 2, paddingHorizontal: Spacing.sm }}>
      <Words size="xs" strong quiet>
        {title}
      </Words>
      <Words bold>{status || 'Pending'}</Words>
      <Words size="sm" quiet>
        {formatKathmanduTime(time) || 'Not recorded'}
      </Words>
    </View>
  );
  return (
    <View
      style={{ gap: Spacing.sm, padding: Spacing.md, borderRadius: Radius.md, backgroundColor: Colors.successLight }}
    >
      <Words bold color={Tones.emerald.ink}>
        Today at school
      </Words>
      <View style={{ flexDirection: 'row' }}>
        {half('SCHOOL IN', inStatus, inTime)}
        <View style={{ width: 1, backgroundColor: '#A7F3D0' }} />
        {half('SCHOOL OUT', outStatus, outTime)}
      </View>
      {minutesOnCampus == null ? null : (
        <Words size="sm" quiet>
          {`Time on campus: ${Math.floor(minutes / 60)}h ${minutes % 60}m`}
        </Words>
      )}
    </View>
  );
}
