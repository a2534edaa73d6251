// The shared parts of the lists of feedback and of categories.

import { type ReactNode, useState } from 'react';
import type { CHANGE_FEEDBACK_STATUS, GET_FEEDBACK_CATEGORIES } from '@/api/parent';
import type { PRINCIPAL_GET_ALL_FEEDBACKS } from '@/api/principal';
import { type Asked, explain, Outdated, useAsk, Waiting } from '@/data/ask';
import { renewed } from '@/data/changes';
import { choicesOf } from '@/data/choices';
import { PageBar, useNumberedPages } from '@/data/numbered';
import { type Outcome, useSend } from '@/data/send';
import type { Icon } from '@/ui/Button';
import { EmptyCard } from '@/ui/Card';
import { FailureCard } from '@/ui/ErrorScreen';
import { SearchField } from '@/ui/SearchField';
import { Select } from '@/ui/Select';
import { type Feedback, isClosed } from './FeedbackCard';

export const PAGE = 10;
export const ALL_CATEGORIES = { page: 1, limit: 100, search: '' };
/** The value that stands for all categories in the query for a parent's own feedback. */
export const ALL = 'All';

/** The message for a refusal without a reason. */
export const UNEXPLAINED = explain(undefined);

/** The categories as choices. When there are none, the choice says why. */
export const useCategories = (query: typeof GET_FEEDBACK_CATEGORIES) =>
  choicesOf(useAsk({ query, variables: ALL_CATEGORIES }), ({ getFeedbackCategories: found }) =>
    found.categories?.map((one) => [one.name, one.feedbackCategoryId]),
  );

/** The chosen category, or an empty text when somebody has deleted it meanwhile. */
export const offered = ({ items }: Pick<ReturnType<typeof useCategories>, 'items'>, categoryId: string) =>
  items.some(({ value }) => value === categoryId) ? categoryId : '';

type CategoryFilterProps = {
  categories: ReturnType<typeof useCategories>;
  value: string;
  /** The value of the choice "All Categories". */
  all?: string;
  onSelect: (categoryId: string) => void;
};

export const CategoryFilter = ({ categories, value, all = '', onSelect }: CategoryFilterProps) => (
  <Select
    label="Filter by Category"
    {...categories}
    items={[{ value: all, label: 'All Categories' }, ...categories.items]}
    value={value}
    onSelect={onSelect}
  />
);

type PageSearchProps = { placeholder: string; onSearch: (text: string) => void };

/** A search field that searches when the keyboard's search key is pressed. */
export function PageSearch({ placeholder, onSearch }: PageSearchProps) {
  const [text, setText] = useState('');
  return (
    <SearchField
      placeholder={placeholder}
      value={text}
      onChange={setText}
      onSubmit={() => onSearch(text)}
      onClear={() => onSearch('')}
    />
  );
}

type List<Row> = Asked & Parameters<typeof PageBar>[0]['list'] & { rows: readonly Row[] };

/** The number of rows on all pages: "…" while it is loading, "—" when it could not be loaded. */
export const totalText = ({ total, rows, error, loading }: List<unknown> & { total?: number }) =>
  total === undefined || (error && !rows.length) ? (loading ? '…' : '—') : String(total);

type RowPageProps<Row> = {
  list: List<Row>;
  empty: { icon: Icon; title: string; text: string };
  waiting?: ReactNode;
  /** Shows shorter labels on the buttons for the previous and the next page. */
  short?: boolean;
  children: (row: Row) => ReactNode;
};

/** The rows of one page, or a text that says why there are none. Below are the buttons for the previous and the next page. */
export function RowPage<Row>({ list, empty, waiting = <Waiting />, short, children }: RowPageProps<Row>) {
  const body = () => {
    if (list.rows.length)
      return (
        <>
          <Outdated asked={list} />
          {list.rows.map(children)}
        </>
      );
    if (list.loading && !list.data) return waiting;
    if (list.error) return <FailureCard text={explain(list.error)} onRetry={list.refetch} />;
    return <EmptyCard {...empty} />;
  };
  return (
    <>
      {body()}
      <PageBar list={list} short={short} />
    </>
  );
}

/** The feedback of all parents, filtered by a category and a search text. */
export function useSchoolFeedback(query: typeof PRINCIPAL_GET_ALL_FEEDBACKS, lookup: typeof GET_FEEDBACK_CATEGORIES) {
  const categories = useCategories(lookup);
  const [chosen, choose] = useState({ categoryId: '', search: '' });
  const categoryId = offered(categories, chosen.categoryId);
  const list = useNumberedPages({
    query,
    filters: { ...(categoryId && { categoryId }), search: chosen.search },
    page: (page) => ({ page, limit: PAGE }),
    size: PAGE,
    read: ({ getAllFeedbacks: found }) => ({ rows: found.feedbacks, total: found.total }),
  });
  const filter = (changes: Partial<typeof chosen>) => choose({ ...chosen, ...changes });
  return { list, categories, categoryId, search: chosen.search, filter };
}

/**
 * Reopens a closed feedback. The request only tells the server to go on to the next status, so a second one, even by somebody else, would
 * change it again. That is why `read` first asks for the shown page again.
 */
export function useReopen(
  mutation: typeof CHANGE_FEEDBACK_STATUS,
  words: Outcome,
  read: () => Promise<readonly Feedback[] | null | undefined>,
) {
  const [send] = useSend(mutation, words);
  return async (feedbackId: string) => {
    async function unchanged() {
      const now = (await read())?.find((one) => one.feedbackId === feedbackId);
      return now && isClosed(now);
    }
    const arrived = async () => (await unchanged()) === false;
    await send({ feedbackId }, { arrived, unchanged }).then(renewed);
  };
}
