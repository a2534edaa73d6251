import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { createStore, useStore } from 'zustand';
import { Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { useColor } from '@/ui/palette';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { explain, isCutOff, type Question, type Received, useAsker, useQuestion } from './ask';
import { useAfterChange } from './changes';
import {
  begin,
  due,
  type PageOf,
  rowsOf,
  type Sight,
  withFailure,
  withFirst,
  withNews,
  withPage,
  withRequests,
  withWish,
} from './pages';

export type Paged<Data, Vars extends OperationVariables, Row> = Pick<
  Question<Data, Vars>,
  'query' | 'skip' | 'whole' | 'fetchPolicy'
> & {
  /** The filters alone; a change of theirs starts again at the first page. */
  filters: Partial<NoInfer<Vars>>;
  /** The variables that ask for page 1, 2 and so on. */
  page: (number: number) => Partial<NoInfer<Vars>>;
  size: number;
  read: (data: Received<Data>) => PageOf<Row>;
};

type Growing<Data, Vars extends OperationVariables, Row> = Paged<Data, Vars, Row> & {
  id: (row: Row) => string | null | undefined;
  /** For lists that are filtered here: pages follow by themselves until `enough` more kept rows are there, or `size`. */
  keep?: (row: Row) => boolean;
  enough?: number;
};

/**
 * A list that grows as somebody scrolls it. After a change, and when the app comes back, the first page and those in sight are loaded
 * again, and the others when somebody scrolls to them. `pages.ts` has the rules. `ListFoot` shows that more is coming, or has failed.
 */
export function usePagedList<Answer, Vars extends OperationVariables, Row>({
  query,
  filters,
  page,
  skip,
  whole,
  fetchPolicy,
  read,
  id,
  size,
  keep,
  enough = keep ? size : 1,
}: Growing<Answer, Vars, Row>) {
  type Data = Received<Answer>;
  const client = useApolloClient();
  const document = query as TypedDocumentNode<Answer, OperationVariables>;
  const variablesOf = (number: number) => ({ ...filters, ...page(number) }) as OperationVariables;
  const isCached = fetchPolicy !== 'no-cache';
  const first = useQuestion({ query: document, variables: variablesOf(1), skip, whole, fetchPolicy });
  useAfterChange(first, !skip);

  const list = { name: JSON.stringify([useAsker(), filters]), read, id, size, keep, enough };
  const [store] = useState(() => createStore(() => begin<Data>(list.name)));
  const now = withFirst(useStore(store), list, first);
  const { all, rows, total, more } = rowsOf(now.answers.slice(0, now.answers.length - now.hidden), list);
  /** All pages are in sight until the list reports which ones are. */
  const sight = useRef<Sight>([1, Infinity]);

  async function load(number: number) {
    const { data, error = new Error() } = await client
      .query({
        query: document,
        variables: variablesOf(number),
        fetchPolicy: isCached ? 'network-only' : 'no-cache',
        context: { whole },
      })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    const problem = isCutOff(error) ? undefined : error;
    store.setState((known) =>
      data ? withPage(known, list, number, data as Data) : withFailure(known, list, number, problem),
    );
    // At once, so that whoever waits for all pages also waits for the next one.
    await loadDue();
  }
  async function loadDue() {
    const numbers = due(store.getState(), list, sight.current);
    store.setState((known) => withRequests(known, numbers));
    await Promise.all(numbers.map(load));
  }
  useEffect(() => {
    store.setState((known) => withFirst(known, list, first));
    void loadDue();
  });

  // A press may change a row in the cache, such as one that says whether a notice was read.
  const follow = useEffectEvent((number: number) =>
    client
      .watchQuery({ query: document, variables: variablesOf(number), fetchPolicy: 'cache-only' })
      // While everything is loaded anew the cache is empty.
      .subscribe(({ data }) => data && store.setState((known) => withNews(known, list, number, data as Data))),
  );
  const later = isCached ? now.answers.slice(1).length : 0;
  useEffect(() => {
    const followed = Array.from({ length: later }, (_, at) => follow(at + 2));
    return () => {
      for (const one of followed) one.unsubscribe();
    };
  }, [list.name, later]);

  return {
    rows,
    total,
    more,
    /** The answer with the first page. */
    data: first.data,
    /** The first page has come: without rows there are none. */
    answered: first.data !== undefined,
    /** The next page is on its way. */
    loadingMore: now.asked.includes(now.answers.length + 1),
    /** Why the next page did not come. */
    failure: now.failure,
    /** Lists call it while their end is in sight, and "Try Again" calls it with `again`. */
    async loadMore(again?: boolean) {
      if (!more) return;
      store.setState((known) => withWish(known, list, rows.length + enough, again));
      await loadDue();
    },
    /** Loads all pages, as for a printed list, and gives their rows. Null when one of them does not come. */
    async loadAll() {
      if (more) store.setState((known) => withWish(known, list, Infinity, true));
      await loadDue();
      const whole = rowsOf(store.getState().answers, list);
      return first.data && !whole.more ? whole.all : null;
    },
    loading: first.loading,
    failed: first.failed,
    error: first.data ? undefined : first.error,
    /** What went wrong when the pages were loaded last, also beside rows. */
    trouble: first.error ?? now.trouble,
    /** Lists tell it which rows are in sight. */
    see({ viewableItems }: { viewableItems: readonly { index?: number | null }[] }) {
      const pageOf = (item = viewableItems[0]) => Math.floor(all.indexOf(rows[item?.index ?? 0] as Row) / size) + 1;
      const [top, bottom] = [pageOf(), pageOf(viewableItems.at(-1))];
      if (top === sight.current[0] && bottom === sight.current[1]) return;
      sight.current = [top, bottom];
      void loadDue();
    },
    /** Loads the first page again, and then those in sight. All rows stay meanwhile, so that nothing moves. */
    refetch: first.refetch,
    /** Goes back to the first page, and loads that again. */
    restart() {
      const reloaded = first.refetch();
      store.setState(begin(list.name));
      return reloaded;
    },
  };
}

type ListFootProps = {
  list: { loadingMore: boolean; failure?: ErrorLike; loadMore: (again?: boolean) => unknown };
  color?: string;
};

/** Under a growing list: that more is coming, or that it did not come. */
export function ListFoot({ list, color: given }: ListFootProps) {
  const color = useColor(given);
  return (
    <View style={{ minHeight: 48, alignItems: 'center', justifyContent: 'center', padding: Spacing.sm }}>
      {list.failure ? <FailureLine text={explain(list.failure)} onRetry={() => list.loadMore(true)} /> : null}
      {list.loadingMore ? (
        <Line>
          <ActivityIndicator aria-hidden color={color} />
          <Words size="sm" quiet>
            Loading more…
          </Words>
        </Line>
      ) : null}
    </View>
  );
}
