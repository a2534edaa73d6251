import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { type Answer, refusal } from '@/data/ask';

type Verdict = { success?: boolean | null; message?: string | null };

/**
 * Gives the school's message when it keeps a result back, which may be an empty text, and undefined when it doesn't. The message stays
 * until the result has arrived, also while there is no connection. An earlier result is removed from the phone's memory.
 */
export function useWithheld(asked: Answer, field: string, answer: Verdict | undefined) {
  const client = useApolloClient();
  const said = refusal(asked.error) ?? (answer?.success ? undefined : answer?.message || undefined);
  const [held, hold] = useState<string>();
  const now = said ?? (asked.loading || asked.error ? held : undefined);
  if (now !== held) hold(now);

  const isWithheld = said !== undefined;
  useEffect(() => {
    if (isWithheld) client.cache.evict({ id: 'ROOT_QUERY', fieldName: field, broadcast: false });
  }, [isWithheld, client, field]);
  return now;
}
