import { useApolloClient } from '@apollo/client/react';
import User from 'lucide-react-native/icons/user';
import { formatKathmanduTime, type Moment, schoolNow } from '@/core/schoolTime';
import { useSend } from '@/data/send';
import { useServer } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { Deep, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_ADMIN_TEACHER_ATTENDANCE, UPDATE_ADMIN_TEACHER_ATTENDANCE } from '../documents';
import { updated } from '../overview/updated';
import { punchOf, STATUSES, type TeacherDay, teacherDay } from './teacherDay';

const timeOf = (time: Moment) => formatKathmanduTime(time) || '--';

type TeacherRowProps = {
  teacher: TeacherDay;
  /** Only administrators punch for others. */
  isAdmin: boolean;
  /** Whether a punch is being sent. The list keeps this state, since a row loses its own when it is scrolled away. */
  saving: boolean;
  onSaving: (saving: boolean) => void;
  /** Loads the day again. */
  onSent: () => Promise<unknown>;
};

export function TeacherRow({ teacher, isAdmin, saving, onSaving, onSent }: TeacherRowProps) {
  const client = useApolloClient();
  const server = useServer();
  const [send] = useSend(UPDATE_ADMIN_TEACHER_ATTENDANCE, updated);
  const { id, name, customId, day, record, status, punch } = teacher;
  const { label, icon, color } = STATUSES[status];

  async function press() {
    if (!isAdmin)
      return tell(
        'Principal attendance',
        'Editing teacher attendance from this mobile screen is currently available for Admin accounts.',
      );
    const input = punchOf(teacher, schoolNow().toISOString());
    onSaving(true);
    async function latestDay() {
      const { getAllTeacherAttendance: all } = await server(GET_ADMIN_TEACHER_ATTENDANCE, { date: day });
      const now = all.find((one) => one.teacherId === id);
      return now && teacherDay(now, day);
    }
    // Finds a "Punch In" whose answer got lost. After a message about a failure the office would press again, which would be a "Punch Out".
    async function arrived() {
      const now = await latestDay();
      return now && now.punch !== punch;
    }
    // If somebody else has changed the teacher's day meanwhile, nothing is sent, so that the recorded time stays.
    async function unchanged() {
      const now = await latestDay();
      return now && now.punch === punch && now.status === status;
    }
    if (await send({ input }, { refresh: 'none', arrived, unchanged })) writeToCache(input.status);
    await onSent();
    onSaving(false);
  }
  /** Writes the punch into the cache, so that the row shows it even if the day can't be loaded again. */
  function writeToCache(word: string) {
    const now = {
      attendanceId: record.attendanceId ?? null,
      status: word,
      attendanceDate: day,
      hasPunchedIn: true,
      hasPunchedOut: punch === 'Punch Out',
    };
    client.cache.updateQuery({ query: GET_ADMIN_TEACHER_ATTENDANCE, variables: { date: day } }, (data) => ({
      getAllTeacherAttendance: (data?.getAllTeacherAttendance ?? []).map((one) =>
        one.teacherId === id ? { ...one, attendance: [now] } : one,
      ),
    }));
  }

  return (
    <Card style={{ padding: Spacing.md }}>
      <Line gap="md">
        <Photo initials="" color={color} background={tint(color, '20')}>
          <User size={22} color={color} />
        </Photo>
        <Column>
          <Words size="md" strong>
            {name}
          </Words>
          <Words size="sm" quiet>
            {customId}
          </Words>
          <Words size="sm" quiet>
            {`In: ${timeOf(record.puchInTime)}  Out: ${timeOf(record.punchOutTime)}`}
          </Words>
        </Column>
      </Line>
      <Line gap="md" style={{ minHeight: 44, justifyContent: 'flex-end' }}>
        <Pill text={label} icon={icon} colors={[tint(color, '20'), color]} />
        {punch ? (
          <Button
            label={punch}
            spoken={`${punch}: ${name}`}
            busy={saving}
            busyLabel="Saving..."
            color={punch === 'Punch In' ? Deep.green : Tones.blue.icon}
            onPress={() => void press()}
            style={{ minHeight: 44 }}
          />
        ) : (
          <Words strong quiet>
            Done
          </Words>
        )}
      </Line>
    </Card>
  );
}
