import type { ErrorLike, OperationVariables } from '@apollo/client';
import Bus from 'lucide-react-native/icons/bus';
import { useState } from 'react';
import { noticeAge } from '@/common/words';
import { useNow } from '@/core/clock';
import { type Moment, readInstant, SCHOOL_TIME_ZONE } from '@/core/schoolTime';
import { type Asked, type Question, useAsk } from '@/data/ask';
import { Card, Column, Line } from '@/ui/Card';
import { useScreenColors } from '@/ui/palette';
import { joinParts } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const INTERVAL = 15_000;

type TitleBandProps = { kicker?: string; title: string; text: string };

/** The band at the top with the bus's route. */
export const TitleBand = ({ kicker, title, text }: TitleBandProps) => (
  <Card style={{ backgroundColor: useScreenColors().primary }}>
    <Line gap="md">
      <Bus size={32} color={Colors.textOnPrimary} />
      <Column>
        {kicker ? (
          <Words size="xs" strong capitals color={Colors.textOnPrimary}>
            {kicker}
          </Words>
        ) : null}
        <Words heading size="lg" bold color={Colors.textOnPrimary}>
          {title}
        </Words>
        <Words color={Colors.textOnPrimary}>{text}</Words>
      </Column>
    </Line>
  </Card>
);

export type Location = { latitude: string | number | null; longitude: string | number | null; recordedAt: Moment };

/** A position as "27.70000, 85.32400", or a text which says that the bus has not sent one yet. */
export const positionText = (at: Location | null | undefined, ...more: string[]) =>
  at
    ? joinParts([[at.latitude, at.longitude].map((one) => Number(one).toFixed(5)).join(', '), ...more], ' · ')
    : 'Waiting for latest GPS update';

/** Says how long ago the bus has sent its position. The line keeps its height even while it is empty. */
export function LastSeen({ at }: { at: Location | null | undefined }) {
  const now = useNow();
  const seen = readInstant(at?.recordedAt);
  if (!seen) return <Words size="sm">{'\u00a0'}</Words>;
  const isOld = now.getTime() - seen.getTime() >= 60_000;
  return (
    <Words size="sm" quiet={!isOld} strong={isOld}>
      {isOld ? `Last seen ${noticeAge(seen, now)}` : 'Seen just now'}
    </Words>
  );
}

const part = 'numeric';
const FIELDS = {
  timeZone: SCHOOL_TIME_ZONE,
  year: part,
  month: part,
  day: part,
  hour: part,
  minute: part,
  second: part,
} as const;
let clock: Intl.DateTimeFormat | undefined;

/** Date and time at the school, in the phone's own format. An empty text for a value that is no time. */
export function deviceTime(value: Moment) {
  const moment = readInstant(value);
  // The formatter is made only once, since that is slow on cheap phones.
  clock ??= new Intl.DateTimeFormat(undefined, FIELDS);
  return moment ? clock.format(moment) : '';
}

/**
 * Sends a query again every 15 seconds. The message about a failure stays until a good answer comes. Otherwise each new try would replace
 * the message by a spinner, and on a bad connection people would hardly see it.
 */
export function useLive<Data, Vars extends OperationVariables, OrNull extends boolean = false>(
  question: Question<Data, Vars, OrNull>,
) {
  const asked = useAsk({ ...question, every: INTERVAL });
  const about = JSON.stringify(question.variables);
  const [last, setLast] = useState<{ about?: string; error?: ErrorLike }>({});
  if (!asked.loading && (last.about !== about || last.error !== asked.error)) setLast({ about, error: asked.error });
  const error = asked.loading && last.about === about ? last.error : asked.error;
  const failed = asked.failed || (!asked.data && error !== undefined);
  return { ...asked, error, failed, loading: asked.loading && !failed };
}

/** Turns an answer with an empty list and an error into a failure, since nobody knows then whether there are any rows. */
export const unlessLost = <Data,>(asked: Asked<Data>, rows: readonly unknown[] | null | undefined): Asked<Data> =>
  asked.error && !rows?.length ? { ...asked, data: undefined, failed: true, loading: false } : asked;
