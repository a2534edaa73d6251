import LogIn from 'lucide-react-native/icons/log-in';
import LogOut from 'lucide-react-native/icons/log-out';
import MapPin from 'lucide-react-native/icons/map-pin';
import { useRef, useState } from 'react';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { TEACHER_CHECK_IN, TEACHER_CHECK_OUT } from '@/api/teacher';
import { positionFix } from '@/core/positionFix';
import type { Icon } from '@/ui/Button';
import { type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { card } from './sections';

const words = (failure: string): Outcome => ({ done: ['Success'], refused: ['Error'], failed: ['Error', failure] });

type TeacherCheckInCardProps = {
  /** Today's record; nothing while it is not known. */
  status:
    | { checkInTime: Time; checkOutTime: Time; canCheckIn: boolean | null; canCheckOut: boolean | null }
    | null
    | undefined;
  refetch: () => unknown;
  color: string;
};
type Time = string | number | null;

/** The teacher's own check-in and check-out. The school's server judges the position. */
export function TeacherCheckInCard({ status, refetch, color }: TeacherCheckInCardProps) {
  const [checkIn] = useSend(TEACHER_CHECK_IN, words('Failed to check in'));
  const [checkOut] = useSend(TEACHER_CHECK_OUT, words('Failed to check out'));
  const running = useRef(false);
  const [busy, setBusy] = useState(false);

  async function run(send: typeof checkIn | typeof checkOut) {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    try {
      const fix = await positionFix();
      if (fix && (await send(fix, { refresh: 'none' }))) refetch();
    } catch (error) {
      tell('Error', (error as Partial<Error>).message || 'Failed to get location.');
    }
    running.current = false;
    setBusy(false);
  }

  const handleCheckIn = () => void run(checkIn);
  const handleCheckOut = () => void run(checkOut);

  const [arrived, left] = [clock(status?.checkInTime), clock(status?.checkOutTime)];
  return (
    <View style={{ ...card, gap: Spacing.md, padding: Spacing.base }}>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
        <View style={{ padding: 10, borderRadius: Radius.md, backgroundColor: '#D1FAE5' }}>
          <MapPin size={20} color={color} />
        </View>
        <View style={{ flex: 1 }}>
          <Text role="heading" style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
            Attendance
          </Text>
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
            {arrived ? `In: ${arrived}` : 'Location-based'}
          </Text>
        </View>
        {left ? <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{`Out: ${left}`}</Text> : null}
      </View>
      <View style={{ flexDirection: 'row', gap: Spacing.md }}>
        <Punch
          label="Check In"
          icon={LogIn}
          color="#059669"
          allowed={status?.canCheckIn ?? true}
          busy={busy}
          onPress={handleCheckIn}
        />
        <Punch
          label="Check Out"
          icon={LogOut}
          color="#D97706"
          allowed={status?.canCheckOut === true}
          busy={busy}
          onPress={handleCheckOut}
        />
      </View>
    </View>
  );
}

/** "09:05 AM" on the phone's own clock. */
function clock(time: Time | undefined) {
  const moment = new Date(time ?? Number.NaN);
  return Number.isNaN(moment.getTime())
    ? ''
    : moment.toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit', hour12: true });
}

type PunchProps = { label: string; icon: Icon; color: string; allowed: boolean; busy: boolean; onPress: () => void };

function Punch({ label, icon: Picture, color, allowed, busy, onPress }: PunchProps) {
  const ink = allowed ? Colors.textOnPrimary : Colors.textSecondary;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={!allowed || busy}
      disabled={!allowed || busy}
      onPress={onPress}
      style={({ pressed }) => ({
        flex: 1,
        minHeight: 48,
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'center',
        gap: Spacing.sm,
        borderRadius: Radius.md,
        backgroundColor: allowed ? color : Colors.border,
        opacity: !allowed || pressed ? 0.6 : 1,
      })}
    >
      {busy ? (
        <ActivityIndicator size="small" color={ink} />
      ) : (
        <>
          <Picture size={18} color={ink} />
          <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: ink }}>{label}</Text>
        </>
      )}
    </Pressable>
  );
}
