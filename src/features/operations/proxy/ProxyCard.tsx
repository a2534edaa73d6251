/*
 * Draws one class with its substitute and lets the principal approve or reject a request that is
 * still pending. `useDecisions` is called by the parent, which spreads its result into each card,
 * so the cards share one lock. A button passes the id of the exchange to one of these functions,
 * which sends the mutation together with a check of whether the request is still open.
 */
import Check from 'lucide-react-native/icons/check';
import Repeat from 'lucide-react-native/icons/repeat';
import X from 'lucide-react-native/icons/x';
import {
  APPROVE_CLASS_PERIOD_EXCHANGE,
  GET_PROXY_CLASSES_FOR_DATE,
  REJECT_CLASS_PERIOD_EXCHANGE,
} from '@/api/principal';
import { PeriodCard } from '@/common/PeriodCard';
import { useSend } from '@/data/send';
import { useServer } from '@/data/server';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { byWord, capitalised, joinParts } from '@/ui/text';
import { Deep, Spacing, type Tone } from '@/ui/tokens';
import { useAlone } from '@/ui/useAlone';
import { type Period, placeAndTime, words } from './periods';

/**
 * A status outside this table, or none at all, gets the slate tone in the card.
 */
const toneOf = byWord<Tone>({ approved: 'emerald', pending: 'amber', rejected: 'red' });

/** Functions with which the principal approves or rejects a teacher's request, one at a time. */
export function useDecisions(day: string) {
  const server = useServer();
  const [sendApproval] = useSend(APPROVE_CLASS_PERIOD_EXCHANGE, words('Approved'));
  const [sendRejection] = useSend(REJECT_CLASS_PERIOD_EXCHANGE, words('Rejected'));
  const [alone, deciding] = useAlone();
  // Asks the server and not the list on screen, which may be out of date. The result is true only
  // if this very request is found on the day and is still pending.
  async function isPending(id: string) {
    const { getProxyClassesForDate: found } = await server(GET_PROXY_CLASSES_FOR_DATE, { date: day });
    return found.periods?.some(({ exchange }) => exchange?.exchangeId === id && exchange.status === 'pending');
  }
  return {
    deciding,
    // Shares `alone` with `reject`, so one request can't be approved and rejected at the same
    // time.
    approve: (exchangeRequestId: string) =>
      alone(() => sendApproval({ exchangeRequestId }, { unchanged: () => isPending(exchangeRequestId) })),
    reject: (exchangeRequestId: string) =>
      alone(() => sendRejection({ input: { exchangeRequestId } }, { unchanged: () => isPending(exchangeRequestId) })),
  };
}

type ProxyCardProps = ReturnType<typeof useDecisions> & {
  period: Period;
  /** True while the list is reloading or could not be reloaded. Somebody else may have decided meanwhile, so the buttons are off. */
  waiting: boolean;
};

/** A class with its substitute, or with a teacher's request for a substitute. */
export function ProxyCard({ period, waiting, deciding, approve, reject }: ProxyCardProps) {
  // A class without an exchange leaves all four undefined: the pill and the substitute's name show
  // "-", and there are no buttons.
  const { exchangeId, status, toTeacherName, reason } = period.exchange ?? {};
  // Nothing is sent when a pending exchange has no id.
  const decide = (send: (id: string) => unknown) => (exchangeId ? send(exchangeId) : undefined);
  const about = joinParts([period.subjectName, placeAndTime(period)], ', ');
  const wide = { flex: 1 };
  return (
    <PeriodCard
      icon={Repeat}
      subject={period.subjectName}
      badge={<Pill text={capitalised(status) || '-'} tone={toneOf(status) ?? 'slate'} />}
      lines={[
        placeAndTime(period),
        `Scheduled: ${period.scheduledTeacherName || '-'} → Proxy: ${toTeacherName || '-'}`,
        reason && `Reason: ${reason}`,
      ]}
    >
      {status === 'pending' ? (
        <Line style={{ marginTop: Spacing.xs }}>
          <Button
            label="Approve"
            of={about}
            icon={Check}
            color={Deep.green}
            disabled={deciding || waiting}
            onPress={() => decide(approve)}
            style={wide}
          />
          <Button
            label="Reject"
            of={about}
            icon={X}
            look="outlined"
            disabled={deciding || waiting}
            onPress={() => decide(reject)}
            style={wide}
          />
        </Line>
      ) : null}
    </PeriodCard>
  );
}
