import type { VariablesOf } from '@/api/graphql';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { nepaliDate } from '@/calendar/written';
import type { Moment } from '@/core/schoolTime';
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

const timeOf = (notice: { createdAt: Moment } | undefined) => readInstant(notice?.createdAt)?.getTime() ?? 0;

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
      const { notices } = await server(GET_ALL_SCHOOL_NOTICES, { page: 1, limit: 20 });
      const rows = notices.data;
      // When the list begins with the newest, a new notice must be on its first page. Otherwise it may be on a later one. And the school may not
      // show somebody a notice that is for others.
      const isNewestFirst = timeOf(rows?.[0]) > timeOf(rows?.at(-1));
      const limit = !input.targetAudience.includes('All') ? 0 : isNewestFirst ? Number.POSITIVE_INFINITY : 20;
      return firstPage(rows, { limit }, (one) => [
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
