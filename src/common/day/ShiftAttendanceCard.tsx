/*
 * Shows a person's shifts of today and lets them punch in and out of each. One question feeds
 * everything: its answer passes through `useCertainty`, which decides whether buttons, a spinner
 * or a failure stand in each row, and then drives both the rows and the reminders. A punch takes
 * the phone's position, is sent, cancels its own reminder and then asks for the shifts again, so
 * the rows change with the server's answer and not with the tap.
 */
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import { useEffect } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_MY_TODAY_SHIFT_ATTENDANCE, SHIFT_ATTENDANCE_CHECK_IN, SHIFT_ATTENDANCE_CHECK_OUT } from '@/api/staff';
import { useToday } from '@/core/clock';
import { formatKathmanduTime, formatUtcClockTime, type Moment } from '@/core/schoolTime';
import {
  cancelShiftPunchInNotification,
  cancelShiftPunchOutNotification,
  syncShiftAttendanceNotifications,
} from '@/core/shiftReminders';
import { loaded, useAsk } from '@/data/ask';
import { type Outcome, useSend } from '@/data/send';
import { Card, Column, Line } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { IconWords } from '@/ui/IconWords';
import { useScreenColors } from '@/ui/palette';
import { joinParts } from '@/ui/text';
import { Colors, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { getLocation, InPlaceOfPunches, NOT_RECORDED, PunchButtons, UntilKnown, useCertainty, usePunch } from './punch';

type ShiftAttendanceCardProps = {
  /** Which shifts are shown, since a person may have shifts as staff and others as a teacher. */
  personType: 'STAFF' | 'TEACHER';
  /** Called after every punch that was recorded. */
  onPunched?: () => unknown;
};

/**
 * The card and `useShiftsKnown` both ask through here, so that they wait for the same query with
 * the same variables.
 */
const useShifts = (personType: ShiftAttendanceCardProps['personType'], skip = false) =>
  useAsk({ query: GET_MY_TODAY_SHIFT_ATTENDANCE, variables: { personType }, whole: true, skip });

/**
 * Whether the app knows how many shifts the person has. Until then, nothing is shown below the card, since it would move when the shifts
 * come. `none` says that the school has no shifts.
 */
export function useShiftsKnown(personType: ShiftAttendanceCardProps['personType'], none = false) {
  const { data, failed } = useShifts(personType, none);
  // A failure counts as known too, or else the rest of the page would stay hidden for as long as
  // the shifts can't be loaded.
  return none || !!data || failed;
}

/** Today's shifts, each with its own check-in and check-out, and their reminders. The key starts a new card at midnight. */
export const ShiftAttendanceCard = (props: ShiftAttendanceCardProps) => <Shifts key={useToday()} {...props} />;

/**
 * Trouble with reminders is only logged: it must not look like a failed punch.
 */
const warn = (error: unknown) => console.warn('Shift reminder sync failed', error);

/**
 * The hooks sit here and not in the exported card, so that a new key also drops what
 * `useCertainty` remembers. After midnight the buttons wait for a fresh answer again.
 */
function Shifts({ personType, onPunched }: ShiftAttendanceCardProps) {
  const { primary } = useScreenColors();
  const asked = useShifts(personType);
  const { state, shown } = useCertainty(asked);
  const [checkIn] = useSend(SHIFT_ATTENDANCE_CHECK_IN);
  const [checkOut] = useSend(SHIFT_ATTENDANCE_CHECK_OUT);
  const [punch, busy] = usePunch(getLocation, NOT_RECORDED);

  // A cached record of another day becomes null here, but its shift stays in the list. The row
  // then reads as not punched yet, without buttons until the state is "known".
  const shifts = asked.data?.getMyTodayShiftAttendance.map((one) => ({ ...one, record: shown(one.record) ?? null }));

  // Only today's answer from the server counts: an empty list from the cache would delete the reminders.
  const answered = state === 'known' && shifts ? JSON.stringify(shifts) : '';
  // `shifts` is a new array on every render, so the effect depends on its text, which changes only
  // with the content. A known day without shifts gives "[]", which is not an empty string, so that
  // the sync still runs.
  useEffect(() => {
    if (answered) syncShiftAttendanceNotifications(JSON.parse(answered)).catch(warn);
  }, [answered]);

  // The assignment's id doubles as the name of the running punch, by which the row below finds out
  // that it is the busy one. Without a position the callback doesn't run, and nothing is sent.
  const run = (assignmentId: string, leaving: boolean) =>
    punch(assignmentId, async (fix) => {
      // Tells from a fresh answer whether this punch is stored. It looks at the time for its own
      // direction, since a check-out always finds a `punchInTime` already there.
      const arrived = async () => {
        const { getMyTodayShiftAttendance: now } = await loaded(asked.refetch());
        const record = now.find(({ assignment }) => assignment?.assignmentId === assignmentId)?.record;
        return !!record?.[leaving ? 'punchOutTime' : 'punchInTime'];
      };
      const done: Outcome['done'] = ['Success', `Punch-${leaving ? 'out' : 'in'} successful`];
      const words = { done, refused: NOT_RECORDED };
      const send = leaving ? checkOut : checkIn;
      // Only a punch that went through cancels a reminder, and only the one for its direction. The
      // cancelling isn't awaited, so `onPunched` doesn't wait for it.
      if (await send({ assignmentId, personType, ...fix }, { refresh: 'none', words, arrived })) {
        (leaving ? cancelShiftPunchOutNotification : cancelShiftPunchInNotification)(assignmentId).catch(warn);
        onPunched?.();
      }
      // Runs after a refused punch as well, and is awaited so that the row stays busy until the
      // answer is there. An error must end here: `usePunch` would report it as a punch that
      // failed, even after one that was recorded.
      await asked.refetch().catch(() => {});
    });

  // Used in place of an empty list or in the first row only, so that several shifts show one
  // spinner or one failure between them.
  const untilKnown = <UntilKnown state={state} asked={asked} />;
  return (
    <Card style={{ gap: Spacing.md }}>
      <IconTitle
        icon={Clock}
        tone={[tint(primary, '18'), primary]}
        size={40}
        heading
        title="Shift Attendance"
        text="Location-based punch for today's assigned shifts"
      />
      {shifts?.length ? null : state === 'known' ? (
        <InPlaceOfPunches>
          <IconWords icon={MapPin} tint={Colors.textTertiary} quiet>
            No shift assigned for today
          </IconWords>
        </InPlaceOfPunches>
      ) : (
        untilKnown
      )}
      {shifts?.map((one, at) => {
        // Without an assignment the id is empty. The key then falls back to the position, and the
        // row never counts as busy.
        const id = one.assignment?.assignmentId ?? '';
        // The two times decide the buttons: no punch allows [true, false], a check-in alone
        // [false, true], and both [false, false].
        const isIn = !!one.record?.punchInTime;
        const isOut = !!one.record?.punchOutTime;
        return (
          <View key={id || at} style={{ gap: Spacing.sm }}>
            <ShiftFacts {...one} />
            {state === 'known' ? (
              <PunchButtons
                labels={['Punch In', 'Punch Out']}
                of={one.shift?.name ?? undefined}
                colors={[primary]}
                allowed={[!isIn, isIn && !isOut]}
                busy={!!busy && busy === id}
                onPunch={(leaving) => run(id, leaving)}
              />
            ) : at === 0 ? (
              untilKnown
            ) : (
              <InPlaceOfPunches />
            )}
          </View>
        );
      })}
    </Card>
  );
}

type Shift = NonNullable<ResultOf<typeof GET_MY_TODAY_SHIFT_ATTENDANCE>['getMyTodayShiftAttendance']>[number];

function ShiftFacts({ shift, record }: Pick<Shift, 'shift' | 'record'>) {
  const start = formatUtcClockTime(shift?.startTime) || '--:--';
  const end = formatUtcClockTime(shift?.endTime) || '--:--';
  // Missing, null and zero minutes all give no text, while 10 gives "10m grace".
  const grace = Number(shift?.graceMinutes) ? `${shift?.graceMinutes}m grace` : '';
  return (
    <>
      <Line apart>
        <Column>
          <Words strong>{shift?.name}</Words>
          <Words size="sm" quiet>
            {joinParts([start, end, grace], ' - ')}
          </Words>
        </Column>
        <StatusWord status={record?.status || 'pending'} />
      </Line>
      {/* The line is there before the first punch, so that the buttons below don't move. */}
      <Words size="sm">{record?.punchInTime ? punchLine(record, formatKathmanduTime, '--:--') : ' '}</Words>
    </>
  );
}

/** The status of a shift, such as "pending" or "late". */
export function StatusWord({ status }: { status: string }) {
  // Only the exact word "late" turns red; any other status has the screen's main colour.
  const { primary } = useScreenColors();
  return (
    <Words size="sm" bold capitals color={status === 'late' ? Tones.red.icon : primary}>
      {status}
    </Words>
  );
}

type Punched = Pick<
  NonNullable<Shift['record']>,
  'punchInTime' | 'punchOutTime' | 'effectivePunchOutTime' | 'isPunchOutCapped'
>;

/** "In: 08:02 AM - Out: 02:00 PM (capped)" */
export function punchLine(record: Punched, write: (time: Moment) => string, none: string) {
  const arrived = write(record.punchInTime) || none;
  // The effective time wins over the real one: somebody who left at 06:30 PM with an effective
  // time of 02:00 PM gets "Out: 02:00 PM (capped)".
  const left = write(record.effectivePunchOutTime ?? record.punchOutTime) || none;
  return `In: ${arrived} - Out: ${left}${record.isPunchOutCapped ? ' (capped)' : ''}`;
}
