// The parts of every card with a check-in and a check-out.

import LogIn from 'lucide-react-native/icons/log-in';
import LogOut from 'lucide-react-native/icons/log-out';
import type { ReactNode } from 'react';
import { ActivityIndicator, useWindowDimensions, View } from 'react-native';
import { useToday } from '@/core/clock';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduDateKey, readInstant } from '@/core/schoolTime';
import { type Asked, explain } from '@/data/ask';
import { Button } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { useBesideAssistant } from '@/ui/pageEnd';
import { useScreenColors } from '@/ui/palette';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { useAlone } from '@/ui/useAlone';
import { useEver } from '@/ui/useEver';
import type { Time } from './lessons';

type Fix = NonNullable<Awaited<ReturnType<typeof positionFix>>>;

/** The phone's position, which is sent with a check-in or a check-out. */
export const getLocation = () => positionFix({ refused: 'Location permission is required for attendance.' });

/** The message when a check-in or check-out failed, for staff and for shifts. */
export const NOT_RECORDED: [string, string] = ['Attendance', 'Unable to record attendance.'];

/** Gives a function that sends a punch with the phone's position, one at a time, and the name of the punch that is being sent. */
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
  /** The labels of the two buttons. */
  labels?: readonly [string, string];
  /** Names the shift for screen readers, when a page has several of these buttons. */
  of?: string;
  /** The colour of the check-in button, and of the check-out button if that is not slate. */
  colors: readonly [string, string?];
  allowed: readonly [boolean, boolean];
  busy: boolean;
  /** Makes a button grey while it is not allowed. While a punch runs, both buttons show a spinner, and not only the first. */
  grey?: boolean;
  onPunch: (leaving: boolean) => unknown;
};

/** The check-in and the check-out button side by side. */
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
  // The assistant's button takes room at the right: on the smallest phones the labels fit only without their icons.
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
 * `state` says whether the server has answered since the screen was opened. People can punch only after that. `shown` drops a record that
 * must not be shown: until the server has answered, the record comes from the cache, and may be yesterday's. Later it may be of any day,
 * since somebody who came last night may go home this morning.
 */
export function useCertainty({ data, loading, error }: Asked) {
  const today = useToday();
  const isAnswered = useEver(!!data && !loading && !error);
  function shown<Record extends Punches>(record: Record | null | undefined) {
    const moment = readInstant(record?.punchInTime ?? record?.punchOutTime);
    return isAnswered || !moment || formatKathmanduDateKey(moment) === today ? record : null;
  }
  return { state: isAnswered && !error ? 'known' : loading ? 'waiting' : 'failed', shown } as const;
}

/** Shown in place of the buttons, with the same height, so that nothing moves when they come. */
export const InPlaceOfPunches = ({ children }: { children?: ReactNode }) => (
  <View style={{ minHeight: 48, alignItems: 'center', justifyContent: 'center' }}>{children}</View>
);

type UntilKnownProps = { state: ReturnType<typeof useCertainty>['state']; asked: Asked };

/** Shown in place of the buttons until the state is "known": a spinner or the failure. */
export function UntilKnown({ state, asked }: UntilKnownProps) {
  const { primary } = useScreenColors();
  if (state === 'known') return null;
  return (
    <InPlaceOfPunches>
      {state === 'waiting' ? (
        <ActivityIndicator aria-label="Loading" size="small" color={primary} />
      ) : (
        <FailureLine text={explain(asked.error)} onRetry={asked.refetch} of="Attendance" />
      )}
    </InPlaceOfPunches>
  );
}
