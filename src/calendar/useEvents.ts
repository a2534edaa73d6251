import { useContext, useState } from 'react';
import { DataOwner } from '@/ui/data';
import { type EventsAnswer, rowsOf } from './events';

type Answer = Pick<EventsAnswer, 'success' | 'calanderEvent'> | null | undefined;

/** The server may also refuse in an answer without errors. */
export const isFailure = (error: unknown, answer: Answer) => Boolean(error) || answer?.success === false;

/**
 * The events of an answer, which `question` tells apart. A failure can come with an empty list in place of the one that the cache
 * had: then those of the last good answer stay.
 */
export function useEvents(question: string, answer: Answer, { loading, error }: { loading: boolean; error: unknown }) {
  const owner = useContext(DataOwner);
  const key = `${owner} ${question}`;
  const [good, setGood] = useState<Record<string, Answer>>({});
  const failed = !loading && isFailure(error, answer);
  const settled = !loading && !failed;
  if (settled && answer && good[key] !== answer) setGood({ ...good, [key]: answer });
  return { failed, events: rowsOf((settled ? answer : (good[key] ?? answer))?.calanderEvent) };
}
