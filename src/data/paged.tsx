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
  asked,
  came,
  changed,
  due,
  endReached,
  failed,
  firstUpdated,
  isNextComing,
  newPages,
  type PageOf,
  rowsOf,
  type Sight,
} from './pages';

/** A question that the server answers page by page. */
export type Paged<Data, Vars extends OperationVariables, Row> = Pick<
  Question<Data, Vars>,
  'query' | 'skip' | 'whole' | 'fetchPolicy'
> & {
  /** The variables that choose the rows, such as a search. When they change, the list begins again at its first page. */
  filters: Partial<NoInfer<Vars>>;
  /** The variables that ask for page 1, 2 and so on. */
  page: (number: number) => Partial<NoInfer<Vars>>;
  /** How many rows a full page has. */
  size: number;
  read: (data: Received<Data>) => PageOf<Row>;
};

type Growing<Data, Vars extends OperationVariables, Row> = Paged<Data, Vars, Row> & {
  id: (row: Row) => string | null | undefined;
  /** Whether a row is shown, if the phone filters the rows. */
  keep?: (row: Row) => boolean;
  /** With `keep`, the list loads further pages by itself until it shows this many more rows. By default it is a full page. */
  enough?: number;
};

/** A list that loads its next page whenever its end comes into sight. The rules are in `pages.ts`. */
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
  const [store] = useState(() => createStore(() => newPages<Data>(list.name)));
  const pages = firstUpdated(useStore(store), list, first);
  const { all, rows, total, more } = rowsOf(pages.answers.slice(0, pages.answers.length - pages.hidden), list);
  /** Lists that don't report what is in sight have all pages in sight. */
  const sight = useRef<Sight>([1, Infinity]);

  async function loadDue() {
    const numbers = due(store.getState(), list, sight.current);
    store.setState((now) => asked(now, numbers));
    await Promise.all(numbers.map(load));
  }
  async function load(number: number) {
    const { data, error } = await client
      .query({
        query: document,
        variables: variablesOf(number),
        fetchPolicy: isCached ? 'network-only' : 'no-cache',
        context: { whole },
      })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    const problem = isCutOff(error) ? undefined : (error ?? new Error());
    store.setState((now) => (data ? came(now, list, number, data as Data) : failed(now, list, number, problem)));
    // Load the next page at once, so that `loadAll` waits for it too.
    await loadDue();
  }
  // This runs after every render, since other pages may be due whenever the first page, the filters or `keep` change.
  useEffect(() => {
    store.setState((now) => firstUpdated(now, list, first));
    void loadDue();
  });

  // When a press changes a row in Apollo's cache, the row changes on the later pages too.
  const follow = useEffectEvent((number: number) =>
    client
      .watchQuery({ query: document, variables: variablesOf(number), fetchPolicy: 'cache-only' })
      // There is no data while an emptied cache fills again.
      .subscribe(({ data }) => data && store.setState((now) => changed(now, list, number, data as Data))),
  );
  const last = isCached ? pages.answers.length : 0;
  useEffect(() => {
    const followed: { unsubscribe: () => void }[] = [];
    for (let number = 2; number <= last; number++) followed.push(follow(number));
    return () => {
      for (const one of followed) one.unsubscribe();
    };
  }, [list.name, last]);

  return {
    rows,
    total,
    more,
    /** The answer with the first page. */
    data: first.data,
    /** Whether the first page has come. If there are no rows then, the list is empty. */
    answered: first.data !== undefined,
    /** Whether the next page is on its way. */
    loadingMore: isNextComing(pages),
    /** Why the next page did not come. */
    failure: pages.failure,
    /** Lists call this while their end is in sight, and "Try Again" calls it with `again`. */
    async loadMore(again?: boolean) {
      if (!more) return;
      store.setState((now) => endReached(now, list, rows.length + enough, again));
      await loadDue();
    },
    /** Loads all pages, such as for a printed list, and gives their rows. Null if one of them doesn't come. */
    async loadAll() {
      if (more) store.setState((now) => endReached(now, list, Infinity, true));
      await loadDue();
      const whole = rowsOf(store.getState().answers, list);
      return first.data && !whole.more ? whole.all : null;
    },
    loading: first.loading,
    failed: first.failed,
    error: first.data ? undefined : first.error,
    /** Why the rows on the screen may be old. */
    trouble: first.error ?? pages.trouble,
    /** Lists report here which rows are in sight. */
    see({ viewableItems }: { viewableItems: readonly { index?: number | null }[] }) {
      const pageOf = (at: number) => Math.floor(all.indexOf(rows[viewableItems.at(at)?.index ?? 0] as Row) / size) + 1;
      const [top, bottom] = [pageOf(0), pageOf(-1)];
      if (top === sight.current[0] && bottom === sight.current[1]) return;
      sight.current = [top, bottom];
      void loadDue();
    },
    /** Loads the first page again, and then the pages in sight. No row disappears meanwhile. */
    refetch: first.refetch,
    /** Loads the first page again, and drops the later ones. */
    restart() {
      const reloaded = first.refetch();
      store.setState(newPages(list.name));
      return reloaded;
    },
  };
}

type ListFootProps = {
  list: { loadingMore: boolean; failure?: ErrorLike; loadMore: (again?: boolean) => unknown };
  color?: string;
};

/** The last line of a growing list. It says that the next page is on its way, or why that did not come. */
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
