import type { VariablesOf } from '@/api/graphql';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import type { Begin } from '@/data/begin';
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { asKept } from '@/data/server';

type NoticeInput = VariablesOf<typeof CREATE_NOTICE>['input'];

const SENT = 'Your notice has been sent.';

/** Sends a notice once: the school's board tells whether it has arrived. Gives what is to be said of the success, or null. */
export function useSendNotice(words: Outcome) {
  const [send, sending] = useSendOnce(CREATE_NOTICE, words, {
    says: ({ input }) => `${input.title}\n${input.targetAudience?.join(', ')}\n${input.description}`,
    async find({ input }, server) {
      const wanted = asKept([input.title, input.description]);
      const { notices } = await server(GET_ALL_SCHOOL_NOTICES, { page: 1, limit: 20 });
      return notices?.data?.map((one) => [one.noticeId, asKept([one.title, one.content]) === wanted]);
    },
  });
  async function sendNotice(input: NoticeInput, begin: Begin) {
    const answer = await send({ input }, { begin });
    return answer && (answer.message || SENT);
  }
  return [sendNotice, sending] as const;
}
