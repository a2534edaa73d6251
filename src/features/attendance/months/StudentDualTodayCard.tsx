import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { useToday } from '@/core/clock';
import { formatKathmanduDateKey, formatKathmanduTime, readInstant } from '@/core/schoolTime';
import { useAsk, Waiting } from '@/data/ask';
import { FailureLine } from '@/ui/ErrorScreen';
import { RoomFor } from '@/ui/RoomFor';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { useEver } from '@/ui/useEver';
import { Words } from '@/ui/Words';
import { GET_STUDENT_DUAL_TODAY } from '../documents';

/** When the child came to school today, and when it left. Shows nothing if the school doesn't record that. */
export function StudentDualTodayCard({ studentId }: { studentId: string }) {
  const today = useToday();
  return <DayAtSchool key={today} studentId={studentId} today={today} />;
}

type Day = NonNullable<ResultOf<typeof GET_STUDENT_DUAL_TODAY>['getStudentDualAttendanceToday']>;

function DayAtSchool({ studentId, today }: { studentId: string; today: string }) {
  const { data, error, loading } = useAsk({ query: GET_STUDENT_DUAL_TODAY, variables: { studentId }, orNull: true });
  const day = data?.getStudentDualAttendanceToday;
  // Only a new answer is shown, since a cached one may be from yesterday. The cached answer is used only to find out whether the school
  // records these times. If so, the card keeps its room while it loads.
  const isNew = useEver(!!data && !loading && !error);
  const hasRoom = useEver(!data || day?.mode === 'DUAL');
  const isOfToday = [day?.inTime, day?.outTime]
    .map(readInstant)
    .every((time) => !time || formatKathmanduDateKey(time) === today);
  if (!hasRoom) return null;
  if (isNew && day?.mode === 'DUAL' && isOfToday) return <DayCard {...day} />;
  return (
    <RoomFor what={<DayCard />}>
      {isNew ? null : loading ? (
        <Waiting color={Tones.emerald.icon} />
      ) : (
        // This line has no "Try Again", since it stands in a card that is a button itself. Pulling the page down asks again.
        <FailureLine text="The day at school could not be loaded." />
      )}
    </RoomFor>
  );
}

function DayCard({ inStatus, outStatus, inTime, outTime, minutesOnCampus }: Partial<Day>) {
  const minutes = Number(minutesOnCampus);
  const half = (title: string, status: Day['inStatus'] | undefined, time: Day['inTime'] | undefined) => (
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
      {/* Without a time the line is empty, so that the card has the same height for every child, and while it loads. */}
      <Words size="sm" quiet>
        {minutesOnCampus == null ? ' ' : `Time on campus: ${Math.floor(minutes / 60)}h ${minutes % 60}m`}
      </Words>
    </View>
  );
}
