import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Asked } from '@/data/ask';

/** Reads data that is stored on the phone. The result has the same form as that of `useAsk`. Reads again when `question` changes. */
export function useLocalData<Data>(read: () => Promise<Data>, question = ''): Asked<Data> {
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
    // Drop the result if a newer read has begun meanwhile.
    if (number !== last.current) return;
    // If this read has failed, keep the data that was read before.
    setAnswer((now) => ({ question, data: now?.question === question ? now.data : undefined, ...next }));
  }
  const begin = useEffectEvent(refetch);
  useEffect(() => {
    begin();
  }, [question]);

  const { data, error } = answer?.question === question ? answer : {};
  const loading = answer?.question !== question;
  return { data, error, loading, failed: !loading && data === undefined, refetch };
}
