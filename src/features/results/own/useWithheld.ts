import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { type Answer, refusal } from '@/data/ask';

type Verdict = { success?: boolean | null; message?: string | null };

/**
 * What the school says while it keeps a result back, which may be an empty text. It stands until the result itself has come, and
 * what the phone knows of an earlier one is forgotten.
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
