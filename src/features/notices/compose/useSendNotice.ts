import type { VariablesOf } from '@/api/graphql';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { asKept } from '@/data/server';

type NoticeInput = VariablesOf<typeof CREATE_NOTICE>['input'];

const SENT = 'Your notice has been sent.';

/** Sends a notice once: the school's board tells whether it has arrived. Gives what is to be said of the success, or null. */
export function useSendNotice(words: Outcome) {
  const [send, sending] = useSendOnce(CREATE_NOTICE, words, {
    // The moment of publishing differs with each press.
    same: ({ input }) => ({ ...input, startDate: '' }),
    // The board doesn't tell whom a notice is for.
    about: ({ input }) => [input.title, input.description],
    async find({ input }, server) {
      const { notices } = await server(GET_ALL_SCHOOL_NOTICES, { page: 1, limit: 20 });
      return notices?.data
        ?.filter((one) => asKept([one.title, one.content]) === asKept([input.title, input.description]))
        .map((one) => one.noticeId);
    },
  });
  async function sendNotice(input: NoticeInput) {
    const answer = await send({ input });
    return answer && (answer.message || SENT);
  }
  return [sendNotice, sending] as const;
}
