import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import type { VariablesOf } from '@/api/graphql';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import type { Outcome } from '@/ui/data';
import { useSendOnce } from '@/ui/sendOnce';

type NoticeInput = VariablesOf<typeof CREATE_NOTICE>['input'];

const SENT = 'Your notice has been sent.';
/** By how much the phone's clock may be ahead of the server's. */
const AHEAD = 5 * 60_000;

/** Sends a notice once: the school's board tells whether a lost one has arrived. Gives what is to be said of the success, or null. */
export function useSendNotice(words: Outcome) {
  const client = useApolloClient();
  const [send, sending] = useSendOnce(CREATE_NOTICE, words);

  async function sendNotice(input: NoticeInput) {
    const since = Date.now() - AHEAD;
    async function isThere() {
      const { data, error } = await client.query({
        query: GET_ALL_SCHOOL_NOTICES,
        variables: { page: 1, limit: 20 },
        fetchPolicy: 'network-only',
      });
      // Who may write notices may not always read all of them. A second one is better than none for good.
      if (CombinedGraphQLErrors.is(error)) return false;
      if (!data?.notices?.data) throw error ?? new Error();
      return data.notices.data.some(
        (one) =>
          one.title === input.title &&
          one.content === input.description &&
          (readInstant(one.createdAt)?.getTime() ?? 0) > since,
      );
    }
    // The moment of publishing differs with each press.
    const answer = await send({ input }, isThere, { name: JSON.stringify({ ...input, startDate: '' }) });
    return answer && (answer.message || SENT);
  }
  return [sendNotice, sending] as const;
}
