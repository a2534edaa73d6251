import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { type Answer, refusal } from '@/data/ask';

type Verdict = { success?: boolean | null; message?: string | null };

/**
 * Gives the school's message while the school keeps a result back, and undefined otherwise. The message may be an empty text. It stays
 * until the result has arrived, even without a connection. An earlier result is removed from the phone's memory.
 */
export function useWithheld(asked: Answer, field: string, answer: Verdict | undefined) {
  const client = useApolloClient();
  const said = refusal(asked.error) ?? (answer?.success ? undefined : answer?.message || undefined);
  const [held, hold] = useState<string>();
  const message = said ?? (asked.loading || asked.error ? held : undefined);
  if (message !== held) hold(message);

  const isWithheld = said !== undefined;
  useEffect(() => {
    if (isWithheld) client.cache.evict({ id: 'ROOT_QUERY', fieldName: field, broadcast: false });
  }, [isWithheld, client, field]);
  return message;
}
