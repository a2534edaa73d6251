import LogIn from 'lucide-react-native/icons/log-in';
import LogOut from 'lucide-react-native/icons/log-out';
import MapPin from 'lucide-react-native/icons/map-pin';
import { type ReactNode, useRef, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { GET_STAFF_TODAY_ATTENDANCE_STATUS, STAFF_CHECK_IN, STAFF_CHECK_OUT } from '@/api/staff';
import { TEACHER_CHECK_IN, TEACHER_CHECK_OUT } from '@/api/teacher';
import { readInstant } from '@/calendar/NepaliDate';
import { useToday } from '@/core/clock';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduDateKey, formatKathmanduTime } from '@/core/schoolTime';
import { Button } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { type Asked, explain, type Outcome, useAsk, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { Pill } from '@/ui/Pill';
import { IconSquare } from '@/ui/rows';
import { Colors, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type Time = string | number | null;
type Fix = NonNullable<Awaited<ReturnType<typeof positionFix>>>;

/** Where somebody stands who punches in or out. */
export const getLocation = () => positionFix({ refused: 'Location permission is required for attendance.' });

/** What the cards of staff and shifts say when a punch could not be made. */
export const NOT_RECORDED: [string, string] = ['Attendance', 'Unable to record attendance.'];

/** Takes the position and sends it, one punch at a time. `busy` names the one that runs. */
export function usePunch(locate: typeof getLocation, [title, text]: [string, string]) {
  const running = useRef(false);
  const [busy, setBusy] = useState('');

  async function punch(name: string, send: (fix: Fix) => Promise<unknown>) {
    if (running.current) return;
    running.current = true;
    setBusy(name);
    try {
      const fix = await locate();
      if (fix) await send(fix);
    } catch (error) {
      tell(title, (error as Partial<Error>).message || text);
    }
    running.current = false;
    setBusy('');
  }
  return [punch, busy] as const;
}

type PunchButtonsProps = {
  /** What the ways in and out are called. */
  labels?: readonly [string, string];
  /** Whose they are, where several stand on a page. */
  of?: string;
  colors: readonly [string, string];
  allowed: readonly [boolean, boolean];
  busy: boolean;
  /** Without a colour while not allowed, and both turn while one runs. */
  grey?: boolean;
  onPunch: (leaving: boolean) => unknown;
};

/** The way in beside the way out. */
export function PunchButtons({
  labels = ['Check In', 'Check Out'],
  of,
  colors,
  allowed,
  busy,
  grey = false,
  onPunch,
}: PunchButtonsProps) {
  const button = (at: 0 | 1) => {
    const off = grey && !allowed[at];
    const turns = busy && (grey || at === 0);
    return (
      <Button
        label={labels[at]}
        spoken={of && `${labels[at]}: ${of}`}
        icon={[LogIn, LogOut][at]}
        look={off ? 'plain' : 'filled'}
        color={off ? Colors.textSecondary : colors[at]}
        disabled={!allowed[at] || (busy && !turns)}
        busy={turns}
        onPress={() => void onPunch(at === 1)}
        style={{ flex: 1, ...(off && { backgroundColor: Colors.border }) }}
      />
    );
  };
  return (
    <View style={{ flexDirection: 'row', gap: Spacing.md }}>
      {button(0)}
      {button(1)}
    </View>
  );
}

type DayCardProps = { color: string; light: string; arrived: string; left: string; children: ReactNode };

/** The punches of today over the way to the next one. */
const DayCard = ({ color, light, arrived, left, children }: DayCardProps) => (
  <Card style={{ gap: Spacing.md }}>
    <Line gap="md">
      <IconSquare icon={MapPin} tone={[light, color]} size={40} />
      <Column gap={0}>
        <Words heading size="md" bold>
          Attendance
        </Words>
        <Words size="sm" quiet>
          {arrived ? `In: ${arrived}` : 'Location-based'}
        </Words>
      </Column>
      {left ? <Pill text={`Out: ${left}`} /> : null}
    </Line>
    {children}
  </Card>
);

const words = (failure: string): Outcome => ({ done: ['Success'], refused: ['Error'], failed: ['Error', failure] });

type TeacherCheckInCardProps = {
  /** Today's record; nothing while it is not known. */
  status:
    | { checkInTime: Time; checkOutTime: Time; canCheckIn: boolean | null; canCheckOut: boolean | null }
    | null
    | undefined;
  refetch: () => Promise<unknown>;
  color: string;
};

/** The teacher's own check-in and check-out. The school's server judges the position, and whether there is one to make. */
export function TeacherCheckInCard({ status, refetch, color }: TeacherCheckInCardProps) {
  const [checkIn] = useSend(TEACHER_CHECK_IN, words('Failed to check in'));
  const [checkOut] = useSend(TEACHER_CHECK_OUT, words('Failed to check out'));
  const [punch, busy] = usePunch(positionFix, ['Error', 'Failed to get location.']);

  const run = (leaving: boolean) =>
    punch('day', async (fix) => {
      if (await (leaving ? checkOut : checkIn)(fix, { refresh: 'none' })) await refetch().catch(() => {});
    });
  return (
    <DayCard color={color} light="#D1FAE5" arrived={clock(status?.checkInTime)} left={clock(status?.checkOutTime)}>
      <PunchButtons
        grey
        colors={['#059669', '#D97706']}
        allowed={[status?.canCheckIn ?? true, status?.canCheckOut === true]}
        busy={!!busy}
        onPunch={run}
      />
    </DayCard>
  );
}

/** "09:05 AM" on the phone's own clock. */
function clock(time: Time | undefined) {
  const moment = new Date(time ?? Number.NaN);
  return Number.isNaN(moment.getTime())
    ? ''
    : moment.toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit', hour12: true });
}

type Punches = { punchInTime: Time; punchOutTime: Time };

/** What was punched on another of the school's days says nothing about this one. */
export function punchesOn<Record extends Punches>(day: string, record: Record | null | undefined) {
  const moment = readInstant(record?.punchInTime ?? record?.punchOutTime);
  return !moment || formatKathmanduDateKey(moment) === day ? record : null;
}

/**
 * How far the server's word on today can be relied on. What the phone has kept is shown when there is nothing newer, but nobody
 * punches by it.
 */
export function useCertainty({ data, loading, error }: Asked) {
  const [heard, setHeard] = useState(false);
  if (!heard && data && !loading && !error) setHeard(true);
  if (heard && !error) return 'known';
  return loading ? 'waiting' : 'failed';
}

type UntilKnownProps = { state: ReturnType<typeof useCertainty>; asked: Asked; color: string };

/** In place of the buttons until then. */
export function UntilKnown({ state, asked, color }: UntilKnownProps) {
  if (state === 'known') return null;
  if (state === 'waiting') return <ActivityIndicator aria-label="Loading" size="small" color={color} />;
  return <FailureLine text={explain(asked.error)} onRetry={asked.refetch} of="Attendance" />;
}

/** Beside the colour of the role. */
export const LEAVING = '#334155';

type StaffCardProps = { roleColor: string };

/** The staff's own check-in and check-out, once a day. Each day begins anew. */
export const RegularStaffAttendanceCard = (props: StaffCardProps) => <StaffDay key={useToday()} {...props} />;

function StaffDay({ roleColor }: StaffCardProps) {
  const today = useToday();
  const asked = useAsk({ query: GET_STAFF_TODAY_ATTENDANCE_STATUS, fetchPolicy: 'network-only', whole: true });
  const state = useCertainty(asked);
  const [checkIn] = useSend(STAFF_CHECK_IN);
  const [checkOut] = useSend(STAFF_CHECK_OUT);
  const [punch, busy] = usePunch(getLocation, NOT_RECORDED);

  const read = (data: typeof asked.data) => punchesOn(today, data?.getStaffTodayAttendanceStatus);
  const status = read(asked.data);
  const [isIn, isOut] = [status?.checkedIn === true, status?.checkedOut === true];

  const again = () =>
    asked.refetch().then(
      ({ data }) => read(data),
      () => null,
    );

  const run = (leaving: boolean) =>
    punch('day', async (fix) => {
      const arrived = async () => (await again())?.[leaving ? 'checkedOut' : 'checkedIn'] === true;
      const words: Outcome = { done: ['Success', 'Attendance recorded'], refused: NOT_RECORDED, arrived };
      if (await (leaving ? checkOut : checkIn)(fix, { refresh: 'none', words })) await again();
    });
  return (
    <DayCard
      color={roleColor}
      light={tint(roleColor, '18')}
      arrived={formatKathmanduTime(readInstant(status?.punchInTime))}
      left={formatKathmanduTime(readInstant(status?.punchOutTime))}
    >
      <UntilKnown state={state} asked={asked} color={roleColor} />
      {state === 'known' ? (
        <PunchButtons colors={[roleColor, LEAVING]} allowed={[!isIn, isIn && !isOut]} busy={!!busy} onPunch={run} />
      ) : null}
    </DayCard>
  );
}
