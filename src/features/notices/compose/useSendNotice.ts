import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import type { VariablesOf } from '@/api/graphql';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { noteChange } from '@/ui/changes';
import { type Outcome, useSend } from '@/ui/data';

type NoticeInput = VariablesOf<typeof CREATE_NOTICE>['input'];

const SENT = 'Your notice has been sent.';
/** By how much the phone's clock may be ahead of the server's. */
const AHEAD = 5 * 60_000;

/**
 * Sends a notice once. After a lost answer the school's board tells whether it has arrived: at once, and before the same notice
 * goes out again. Gives what is to be said of the success, or null.
 */
export function useSendNotice(words: Outcome) {
  const client = useApolloClient();
  const [send, sending] = useSend(CREATE_NOTICE, words);
  const lost = useRef<{ text: string; since: number }>(undefined);

  async function isThere({ title, description }: NoticeInput, since: number) {
    const { data } = await client
      .query({ query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 }, fetchPolicy: 'network-only' })
      .catch(() => ({ data: undefined }));
    return !!data?.notices?.data?.some(
      (one) =>
        one.title === title &&
        one.content === description &&
        (readInstant(one.createdAt)?.getTime() ?? 0) > since - AHEAD,
    );
  }

  async function sendNotice(input: NoticeInput) {
    const text = JSON.stringify({ ...input, startDate: '' });
    const before = lost.current?.text === text ? lost.current.since : undefined;
    if (before && (await isThere(input, before))) {
      lost.current = undefined;
      noteChange();
      return SENT;
    }
    const since = before ?? Date.now();
    const arrived = () => {
      lost.current = { text, since };
      return isThere(input, since);
    };
    const answer = await send({ input }, { words: { ...words, arrived } });
    if (!answer) return null;
    lost.current = undefined;
    return answer.message || SENT;
  }
  return [sendNotice, sending] as const;
}
