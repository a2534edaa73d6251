/*
 * Shows the monthly bus fee from a question that the caller has asked. A refusal is copied into
 * state, because it has to outlive later failures and reloads in which the question no longer
 * reports it. That state then decides whether the data may be used, and so which card appears.
 */
import Bus from 'lucide-react-native/icons/bus';
import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import type { GET_STUDENT_TRANSPORT_OVERVIEW } from '@/api/shared';
import { npr } from '@/core/money';
import { type Asked, Outdated, refusal } from '@/data/ask';
import { Card, EmptyCard } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { RecordCard } from '@/ui/RecordCard';
import { joinParts } from '@/ui/text';
import { Words } from '@/ui/Words';

const LOST = 'Bus fee details are not available for this student login yet.';
type Answer = ResultOf<typeof GET_STUDENT_TRANSPORT_OVERVIEW>;

/** What the school bus costs a student who has a place on it. */
export function BusFee({ asked }: { asked: Asked<Answer> }) {
  const { data, error, loading, failed, refetch } = asked;
  // For students who don't take the bus the school refuses the answer with a message. The message stays until another answer comes.
  const says = refusal(error);
  const [refused, setRefused] = useState(says);
  // Setting state while rendering makes React render again at once, and the comparison ends that
  // after one round. A connection error has an error but no refusal, so it changes nothing; an
  // answer without error clears the message.
  if (!loading && (!error || says !== undefined) && refused !== says) setRefused(says);
  // The data may still hold the enrollment from before the refusal, so it is ignored as long as
  // the refusal stands.
  const overview = refused === undefined ? data?.getParentTransportOverview : undefined;
  if (!overview && refused === undefined) {
    if (loading) return <Placeholder text="Loading bus details..." />;
    if (failed || data)
      return (
        <Card>
          <FailureLine text={LOST} onRetry={refetch} />
        </Card>
      );
  }
  const place = overview?.enrollment;
  // The message that came with the answer goes first, then the refusal; an empty text counts as
  // none.
  if (!place) return <EmptyCard icon={Bus} title={overview?.message || refused || 'No bus enrollment found.'} />;
  // The history is typed loosely, so anything that isn't a list is treated as no payments.
  const payments: unknown[] = Array.isArray(overview.paymentHistory) ? overview.paymentHistory : [];
  return (
    <>
      <Outdated asked={asked} text={LOST} />
      <RecordCard
        icon={Bus}
        tone="sky"
        ink="red"
        title={place.routeName || 'School Bus'}
        lines={[joinParts([place.pickupPoint, place.dropPoint], ' to '), place.paymentStatus || place.status]}
        label="Monthly"
        amount={npr(place.monthlyFee)}
      >
        {payments.length ? (
          payments.map((one, at) => <Words key={at} size="sm">{`${one}`}</Words>)
        ) : (
          <Words size="sm" quiet>
            No bus payment history found.
          </Words>
        )}
      </RecordCard>
    </>
  );
}
