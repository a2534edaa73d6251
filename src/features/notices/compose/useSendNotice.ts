import type { VariablesOf } from '@/api/graphql';
import { CREATE_NOTICE } from '@/api/shared';
import { nepaliDate } from '@/calendar/written';
import { GET_MANAGEMENT_NOTICES } from '@/common/documents';
import type { Begin } from '@/data/begin';
import type { Outcome } from '@/data/send';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { joinParts } from '@/ui/text';

type NoticeInput = VariablesOf<typeof CREATE_NOTICE>['input'];

/** The names of the chosen classes and category. The notice itself has only their ids. */
type Named = { rooms?: readonly string[]; category?: string | null };

const spanOf = ({ startDate, endDate }: NoticeInput) =>
  joinParts([...new Set([startDate, endDate].flatMap((day) => (day ? nepaliDate(day) : [])))], ' – ');

const SENT = 'Your notice has been sent.';

/**
 * Sends a notice, and gives the message about the success, or null. After a lost answer the school's list of notices tells whether the
 * notice has arrived.
 */
export function useSendNotice(words: Outcome, { rooms, category }: Named = {}) {
  const [send, sending] = useSendOnce(CREATE_NOTICE, words, {
    says: ({ input }) =>
      joinParts(
        [
          input.title,
          joinParts([...input.targetAudience, ...(rooms ?? [])], ', '),
          joinParts([category ?? input.category, input.priority, spanOf(input)], ', '),
          input.description,
        ],
        '\n',
      ),
    async find({ input }, server) {
      const {
        notices: { data: rows, pagination },
      } = await server(GET_MANAGEMENT_NOTICES, { page: 1, limit: 20 });
      const { targetAudience: readers } = input;
      // The school may not show somebody a notice that is for others, unless it shows another one for the same people.
      const isShown = readers.includes('All') || rows?.some((one) => isAlike([one.targetAudience], [readers]));
      return firstPage(rows, isShown ? { limit: 20, total: pagination?.total } : { limit: 0 }, (one) => [
        one.noticeId,
        isAlike([one.title, one.content], [input.title, input.description]),
      ]);
    },
  });
  async function sendNotice(input: NoticeInput, begin: Begin) {
    const answer = await send({ input }, { begin });
    return answer && (answer.message || SENT);
  }
  return [sendNotice, sending] as const;
}
