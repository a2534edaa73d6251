import MapPin from 'lucide-react-native/icons/map-pin';
import { type ReactNode, useRef } from 'react';
import { GET_STAFF_TODAY_ATTENDANCE_STATUS, STAFF_CHECK_IN, STAFF_CHECK_OUT } from '@/api/staff';
import { TEACHER_CHECK_IN, TEACHER_CHECK_OUT } from '@/api/teacher';
import type { Time } from '@/common/day/lessons';
import { getLocation, NOT_RECORDED, PunchButtons, UntilKnown, useCertainty, usePunch } from '@/common/day/punch';
import { useToday } from '@/core/clock';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduTime, readInstant } from '@/core/schoolTime';
import { loaded, useAsk } from '@/data/ask';
import { type Outcome, useSend } from '@/data/send';
import { Card } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Pill } from '@/ui/Pill';
import { useScreenColors } from '@/ui/palette';
import { Spacing, Tones, tint } from '@/ui/tokens';

type DayCardProps = { light: string; arrived: string; left: string; children: ReactNode };

/** A card with today's check-in and check-out, and the buttons for them as `children`. */
const DayCard = ({ light, arrived, left, children }: DayCardProps) => (
  <Card style={{ gap: Spacing.md }}>
    <IconTitle
      icon={MapPin}
      tone={[light, useScreenColors().primary]}
      size={40}
      heading
      title="Attendance"
      text={arrived ? `In: ${arrived}` : 'Location-based'}
    >
      {left ? <Pill text={`Out: ${left}`} /> : null}
    </IconTitle>
    {children}
  </Card>
);

type TeacherStatus =
  { checkInTime: Time; checkOutTime: Time; canCheckIn: boolean | null; canCheckOut: boolean | null } | null | undefined;
type TeacherCheckInCardProps = {
  /** Today's record; undefined while it is not known. */
  status: TeacherStatus;
  /** Asks the server for the record again, and gives the new one. */
  refetch: () => Promise<TeacherStatus>;
};

/** The teacher's own check-in and check-out. The server decides whether the position and the moment are right. */
export function TeacherCheckInCard({ status, refetch }: TeacherCheckInCardProps) {
  const [checkIn] = useSend(TEACHER_CHECK_IN);
  const [checkOut] = useSend(TEACHER_CHECK_OUT);
  const [punch, busy] = usePunch(positionFix, ['Error', 'Failed to get location.']);
  /** Whether the record could not be loaded after the last punch. Then the next one first looks whether that has arrived. */
  const isOld = useRef(false);

  const run = (leaving: boolean) =>
    punch('day', async (fix) => {
      const way = leaving ? 'out' : 'in';
      const words: Outcome = {
        // Shown when the server's own message is missing, such as after a lost answer.
        done: ['Success', `You are checked ${way}.`],
        refused: ['Error', `Failed to check ${way}`],
      };
      const time = leaving ? 'checkOutTime' : 'checkInTime';
      // A teacher can check out twice, so an earlier time says nothing about this one.
      async function arrived() {
        const now = (await refetch())?.[time];
        return !!now && now !== status?.[time];
      }
      const unchanged = isOld.current ? async () => !(await arrived()) : undefined;
      const send = leaving ? checkOut : checkIn;
      await send(fix, { refresh: 'none', words, arrived, unchanged });
      isOld.current = await refetch().then(
        () => false,
        () => true,
      );
    });
  return (
    <DayCard light={Tones.emerald.bg} arrived={clock(status?.checkInTime)} left={clock(status?.checkOutTime)}>
      <PunchButtons
        grey
        colors={[Tones.emerald.icon, Tones.amber.icon]}
        allowed={[status?.canCheckIn ?? true, status?.canCheckOut === true]}
        busy={!!busy}
        onPunch={run}
      />
    </DayCard>
  );
}

/** A time such as "09:05 AM", in the phone's time zone. */
const clock = (time: Time | undefined) =>
  readInstant(time)?.toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit', hour12: true }) ?? '';

const RECORDED: Outcome = { done: ['Success', 'Attendance recorded'], refused: NOT_RECORDED };

/** The staff's own check-in and check-out, once a day. The key starts a new card at midnight. */
export const RegularStaffAttendanceCard = () => <StaffDay key={useToday()} />;

function StaffDay() {
  const { primary } = useScreenColors();
  const asked = useAsk({ query: GET_STAFF_TODAY_ATTENDANCE_STATUS, whole: true });
  const { state, shown } = useCertainty(asked);
  const [checkIn] = useSend(STAFF_CHECK_IN, RECORDED);
  const [checkOut] = useSend(STAFF_CHECK_OUT, RECORDED);
  const [punch, busy] = usePunch(getLocation, NOT_RECORDED);

  const status = shown(asked.data?.getStaffTodayAttendanceStatus);
  const isIn = status?.checkedIn === true;
  const isOut = status?.checkedOut === true;

  const run = (leaving: boolean) =>
    punch('day', async (fix) => {
      const arrived = async () => {
        const { getStaffTodayAttendanceStatus: now } = await loaded(asked.refetch());
        return now[leaving ? 'checkedOut' : 'checkedIn'] === true;
      };
      const send = leaving ? checkOut : checkIn;
      await send(fix, { refresh: 'none', arrived });
      await asked.refetch().catch(() => {});
    });
  return (
    <DayCard
      light={tint(primary, '18')}
      arrived={formatKathmanduTime(status?.punchInTime)}
      left={formatKathmanduTime(status?.punchOutTime)}
    >
      <UntilKnown state={state} asked={asked} />
      {state === 'known' ? (
        <PunchButtons colors={[primary]} allowed={[!isIn, isIn && !isOut]} busy={!!busy} onPunch={run} />
      ) : null}
    </DayCard>
  );
}
