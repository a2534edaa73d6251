import Check from 'lucide-react-native/icons/check';
import Repeat from 'lucide-react-native/icons/repeat';
import X from 'lucide-react-native/icons/x';
import { APPROVE_CLASS_PERIOD_EXCHANGE, REJECT_CLASS_PERIOD_EXCHANGE } from '@/api/principal';
import { PeriodCard } from '@/shell/PeriodCard';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { useSend } from '@/ui/data';
import { Pill } from '@/ui/Pill';
import { capitalised } from '@/ui/text';
import { RoleColors, type Tone } from '@/ui/tokens';
import { type Period, placeAndTime, words } from './periods';

const TONES: Record<string, Tone> = { approved: 'emerald', pending: 'amber', rejected: 'red' };

/** The principal's word on the requests of teachers; one at a time. */
export function useDecisions() {
  const [approve, approving] = useSend(APPROVE_CLASS_PERIOD_EXCHANGE, words('Approved'));
  const [reject, rejecting] = useSend(REJECT_CLASS_PERIOD_EXCHANGE, words('Rejected'));
  return {
    deciding: approving || rejecting,
    approve: (exchangeRequestId: string) => approve({ exchangeRequestId }),
    reject: (exchangeRequestId: string) => reject({ input: { exchangeRequestId } }),
  };
}

type ProxyCardProps = ReturnType<typeof useDecisions> & { period: Period };

/** A class that its teacher has given away, or asks to. */
export function ProxyCard({ period, deciding, approve, reject }: ProxyCardProps) {
  const { exchangeId, status, toTeacherName, reason } = period.exchange ?? {};
  const decide = (send: (id: string) => unknown) => (exchangeId ? send(exchangeId) : undefined);
  const wide = { flex: 1 };
  return (
    <PeriodCard
      icon={Repeat}
      color={RoleColors.Principal.primary}
      subject={period.subjectName}
      badge={<Pill text={capitalised(status) || '-'} tone={TONES[status ?? ''] ?? 'slate'} />}
      lines={[
        placeAndTime(period),
        `Scheduled: ${period.scheduledTeacherName || '-'} → Proxy: ${toTeacherName || '-'}`,
        reason && `Reason: ${reason}`,
      ]}
    >
      {status === 'pending' ? (
        <Line>
          <Button
            label="Approve"
            icon={Check}
            color="#047857"
            disabled={deciding}
            onPress={() => decide(approve)}
            style={wide}
          />
          <Button
            label="Reject"
            icon={X}
            look="outlined"
            color={RoleColors.Principal.primary}
            disabled={deciding}
            onPress={() => decide(reject)}
            style={wide}
          />
        </Line>
      ) : null}
    </PeriodCard>
  );
}
