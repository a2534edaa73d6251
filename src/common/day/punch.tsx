// What all cards for punching in and out are made of.

import LogIn from 'lucide-react-native/icons/log-in';
import LogOut from 'lucide-react-native/icons/log-out';
import { type ReactNode, useState } from 'react';
import { ActivityIndicator, useWindowDimensions, View } from 'react-native';
import { readInstant } from '@/calendar/NepaliDate';
import { useToday } from '@/core/clock';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { type Asked, explain } from '@/data/ask';
import { Button } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { useBesideAssistant } from '@/ui/pageEnd';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { useAlone } from '@/ui/useAlone';
import type { Time } from './lessons';

type Fix = NonNullable<Awaited<ReturnType<typeof positionFix>>>;

/** Where somebody stands who punches in or out. */
export const getLocation = () => positionFix({ refused: 'Location permission is required for attendance.' });

/** What the cards of staff and shifts say when a punch could not be made. */
export const NOT_RECORDED: [string, string] = ['Attendance', 'Unable to record attendance.'];

/** Takes the position and sends it, one punch at a time, and gives the name of the one that runs. */
export function usePunch(locate: typeof getLocation, [title, text]: [string, string]) {
  const [alone, , running = ''] = useAlone();
  async function work(send: (fix: Fix) => Promise<unknown>) {
    const fix = await locate();
    if (fix) await send(fix);
  }
  const punch = (name: string, send: (fix: Fix) => Promise<unknown>) =>
    alone(() => work(send), name).catch((error: Partial<Error>) => void tell(title, error.message || text));
  return [punch, running] as const;
}

type PunchButtonsProps = {
  /** What the ways in and out are called. */
  labels?: readonly [string, string];
  /** Whose they are, where several stand on a page. */
  of?: string;
  /** Of the way in, and of the way out where it is not slate. */
  colors: readonly [string, string?];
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
  const marginRight = useBesideAssistant();
  const { width, fontScale } = useWindowDimensions();
  // Beside the assistant the smallest phones have room for the words alone.
  const isTight = marginRight > 0 && width / fontScale < 340;
  const button = (at: 0 | 1) => {
    const off = grey && !allowed[at];
    const turns = busy && (grey || at === 0);
    return (
      <Button
        label={labels[at]}
        spoken={of && `${labels[at]}: ${of}`}
        icon={isTight ? undefined : [LogIn, LogOut][at]}
        look={off ? 'plain' : 'filled'}
        color={off ? Colors.textSecondary : (colors[at] ?? Tones.slate.ink)}
        disabled={!allowed[at] || (busy && !turns)}
        busy={turns}
        onPress={() => void onPunch(at === 1)}
        style={{ flex: 1, paddingHorizontal: Spacing.xs, ...(off && { backgroundColor: Colors.border }) }}
      />
    );
  };
  return (
    <View style={{ flexDirection: 'row', gap: Spacing.sm, marginRight }}>
      {button(0)}
      {button(1)}
    </View>
  );
}

type Punches = { punchInTime: Time; punchOutTime: Time };

/**
 * How far the server's word on today can be relied on. What the phone has kept is shown when there is nothing newer, but nobody
 * punches by it, and what it has kept of another day says nothing about this one. What the server itself still counts stands: who
 * came last night goes home this morning.
 */
export function useCertainty({ data, loading, error }: Asked) {
  const today = useToday();
  const [heard, setHeard] = useState(false);
  if (!heard && data && !loading && !error) setHeard(true);
  function shown<Record extends Punches>(record: Record | null | undefined) {
    const moment = readInstant(record?.punchInTime ?? record?.punchOutTime);
    return heard || !moment || formatKathmanduDateKey(moment) === today ? record : null;
  }
  return { state: heard && !error ? 'known' : loading ? 'waiting' : 'failed', shown } as const;
}

/** As high as the buttons. */
export const InPlaceOfPunches = ({ children }: { children?: ReactNode }) => (
  <View style={{ minHeight: 48, alignItems: 'center', justifyContent: 'center' }}>{children}</View>
);

type UntilKnownProps = { state: ReturnType<typeof useCertainty>['state']; asked: Asked; color: string };

/** In place of the buttons until then. */
export function UntilKnown({ state, asked, color }: UntilKnownProps) {
  if (state === 'known') return null;
  return (
    <InPlaceOfPunches>
      {state === 'waiting' ? (
        <ActivityIndicator aria-label="Loading" size="small" color={color} />
      ) : (
        <FailureLine text={explain(asked.error)} onRetry={asked.refetch} of="Attendance" />
      )}
    </InPlaceOfPunches>
  );
}
