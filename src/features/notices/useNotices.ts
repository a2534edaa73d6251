import type { ResultOf, VariablesOf } from '@/api/graphql';
import { GET_ACTIVE_NOTICE_CATEGORIES, GET_FILTERED_STUDENT_NOTICES } from '@/api/shared';
import { type Question, type Received, useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';

type Answer = Received<ResultOf<typeof GET_FILTERED_STUDENT_NOTICES>>;
type Asked = VariablesOf<typeof GET_FILTERED_STUDENT_NOTICES>;
export type Notice = NonNullable<Answer['getFilteredStudentNotices']['data']>[number];

export const noticeId = ({ noticeId, title, createdAt }: Notice) => noticeId || `${title} ${createdAt}`;

export const isHigh = ({ priority }: Notice) => priority?.toLowerCase() === 'high';

/** The latest notices for the signed-in person. When the list is missing because of an error, that is a failure, and not an empty list. */
export function useNotices(variables: Asked, fetchPolicy?: Question<Answer, Asked>['fetchPolicy']) {
  const asked = useAsk({ query: GET_FILTERED_STUDENT_NOTICES, variables, fetchPolicy });
  const found = asked.data?.getFilteredStudentNotices.data;
  const data = found ?? (asked.data && !asked.error ? [] : undefined);
  return { ...asked, data, rows: data ?? [], failed: !asked.loading && !data };
}

/** The categories of notices. They are chosen by id, since two may have the same name. */
export function useNoticeCategories() {
  const asked = useAsk({ query: GET_ACTIVE_NOTICE_CATEGORIES });
  const categories = asked.data?.getActiveNoticeCategories ?? [];
  return {
    categories,
    ...choicesOf(asked, (data) => data.getActiveNoticeCategories.map(({ name, categoryId }) => [name, categoryId])),
  };
}
