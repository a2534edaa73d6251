/*
 * Stores each outcome of a read with the question it answers. After a change of question the old
 * data is therefore hidden and `loading` is true until the new read ends. An error beside data
 * that was kept does not set `failed`.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Asked } from '@/data/ask';

/** What the phone itself has kept, in the form of an answer of the server. Another `question` reads it anew. */
export function useOwn<Data>(read: () => Promise<Data>, question = ''): Asked<Data> {
  const [answer, setAnswer] = useState<{ question: string; data?: Data; error?: Error }>();
  const last = useRef(0);
  async function refetch() {
    const number = ++last.current;
    const next = await read().then(
      (data) => ({ data, error: undefined }),
      (error: Error) => {
        console.warn('Could not read what the phone has kept:', error);
        return { error };
      },
    );
    // Only the newest read may store its result. A failed one brings no `data` field, so earlier
    // data for the same question survives the spread, while a success overwrites an older error
    // with undefined.
    if (number === last.current) setAnswer((now) => ({ ...(now?.question === question && now), question, ...next }));
  }
  const begin = useEffectEvent(refetch);
  useEffect(() => {
    begin();
  }, [question]);

  const { data, error } = answer?.question === question ? answer : {};
  const loading = answer?.question !== question;
  return { data, error, loading, failed: !loading && data === undefined, refetch };
}
