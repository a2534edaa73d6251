/*
 * Lets a teacher check in or out by sending the phone's position. Both buttons go through one
 * function, which finds the position, sends it and then has the owner of the record load it again.
 * The card keeps no times itself: what it shows comes from `status`, and its only state is whether
 * a request is running.
 */
import LogIn from 'lucide-react-native/icons/log-in';
import LogOut from 'lucide-react-native/icons/log-out';
import MapPin from 'lucide-react-native/icons/map-pin';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { TEACHER_CHECK_IN, TEACHER_CHECK_OUT } from '@/api/teacher';
import { positionFix } from '@/core/positionFix';
import { Button, type Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { IconSquare } from '@/ui/rows';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Check-in and check-out differ only in the text for a failed request.
 */
const words = (failure: string): Outcome => ({ done: ['Success'], refused: ['Error'], failed: ['Error', failure] });

type TeacherCheckInCardProps = {
  /** Today's record; nothing while it is not known. */
  status:
    | { checkInTime: Time; checkOutTime: Time; canCheckIn: boolean | null; canCheckOut: boolean | null }
    | null
    | undefined;
  /**
   * Called after a successful send, which itself refreshes nothing. Without it the old times and
   * buttons would stay.
   */
  refetch: () => unknown;
  color: string;
};
type Time = string | number | null;

/** The teacher's own check-in and check-out. The school's server judges the position. */
export function TeacherCheckInCard({ status, refetch, color }: TeacherCheckInCardProps) {
  const [checkIn] = useSend(TEACHER_CHECK_IN, words('Failed to check in'));
  const [checkOut] = useSend(TEACHER_CHECK_OUT, words('Failed to check out'));
  // The ref changes at once, the state only with the next render. A second quick tap would still
  // see the old state, so the ref does the blocking and the state only draws the buttons as busy.
  // Both buttons share them, so one can't start while the other runs.
  const running = useRef(false);
  const [busy, setBusy] = useState(false);

  async function run(send: typeof checkIn | typeof checkOut) {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    try {
      const fix = await positionFix();
      // Without a position nothing is sent, and without a successful send nothing is loaded again.
      if (fix && (await send(fix, { refresh: 'none' }))) refetch();
    } catch (error) {
      // An error without a message, or with an empty one, gets the general text.
      tell('Error', (error as Partial<Error>).message || 'Failed to get location.');
    }
    // Reached after an error too, since the catch above ends it. Otherwise both buttons would stay
    // blocked.
    running.current = false;
    setBusy(false);
  }

  // The `color` here is the button's own and hides the card's. A button that isn't allowed turns
  // grey as well as disabled.
  const punch = (
    label: string,
    icon: Icon,
    color: string,
    allowed: boolean,
    send: typeof checkIn | typeof checkOut,
  ) => (
    <Button
      label={label}
      icon={icon}
      look={allowed ? 'filled' : 'plain'}
      color={allowed ? color : Colors.textSecondary}
      disabled={!allowed}
      busy={busy}
      onPress={() => void run(send)}
      style={{ flex: 1, ...(!allowed && { backgroundColor: Colors.border }) }}
    />
  );
  // Missing times become empty strings, which the conditions below treat as absent. While the
  // record is unknown, check-in is offered but check-out is not, since that needs an explicit
  // true.
  const [arrived, left] = [clock(status?.checkInTime), clock(status?.checkOutTime)];
  return (
    <Card style={{ gap: Spacing.md }}>
      <Line gap="md">
        <IconSquare icon={MapPin} tone={['#D1FAE5', color]} size={40} />
        <Column gap={0}>
          <Words heading size="md" bold>
            Attendance
          </Words>
          <Words size="sm" quiet>
            {arrived ? `In: ${arrived}` : 'Location-based'}
          </Words>
        </Column>
        {left ? <Words size="sm" quiet>{`Out: ${left}`}</Words> : null}
      </Line>
      <View style={{ flexDirection: 'row', gap: Spacing.md }}>
        {punch('Check In', LogIn, '#059669', status?.canCheckIn ?? true, checkIn)}
        {punch('Check Out', LogOut, '#D97706', status?.canCheckOut === true, checkOut)}
      </View>
    </Card>
  );
}

/** "09:05 AM" on the phone's own clock. */
function clock(time: Time | undefined) {
  // `new Date(null)` would be the start of 1970 and show a false time, so a missing time becomes
  // NaN, which gives an invalid date and then an empty text.
  const moment = new Date(time ?? Number.NaN);
  return Number.isNaN(moment.getTime())
    ? ''
    : moment.toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit', hour12: true });
}
