import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { useColor } from '@/ui/palette';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { explain, type Question, type Received, useAsker, useQuestion } from './ask';
import { useAfterChange } from './changes';

/** So many pages are asked for again at a time. */
const LANES = 3;
/** A page of a list, as the server sends it. */
export type PageOf<Row> = { rows: readonly Row[] | null | undefined; total?: number | string | null };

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

/** How many rows the server counts; nothing where it doesn't say, or counts fewer than it has sent. */
export function countIn(total: PageOf<unknown>['total'], sent = 0) {
  const count = Number(total ?? Number.NaN);
  return count >= sent ? count : undefined;
}

/** What several pages hold together, each row once. A page that brings nothing new is the last, whatever total the server names. */
function joined<Row>(pages: readonly PageOf<Row>[], id: (row: Row) => string | null | undefined, size: number) {
  const unique = new Map<string, Row>();
  let brought = 0;
  for (const { rows } of pages) {
    const before = unique.size;
    // Rows without an id are told apart by what they say.
    for (const row of rows ?? []) unique.set(id(row) || JSON.stringify(row), row);
    brought = unique.size - before;
  }
  // The first page is the one that is always fresh.
  const total = pages[0]?.total;
  const count = countIn(total, unique.size);
  const full = count === undefined ? (pages.at(-1)?.rows?.length ?? 0) >= size : unique.size < count;
  return { rows: [...unique.values()], total: countIn(total), more: brought > 0 && full };
}

/**
 * A list that grows as it is scrolled. Every page shown follows the cache. After a change, and when the first page has got other rows,
 * those in sight are asked for again, and the others when somebody scrolls to them. A row that moved between two pages stands once, and
 * a page that arrives after the filters have changed is dropped. `ListFoot` shows how its end is doing.
 */
export function usePagedList<Answer, Vars extends OperationVariables, Row>({
  query,
  filters,
  page,
  size,
  read,
  id,
  skip,
  whole,
  fetchPolicy,
  keep,
  enough = size,
}: Growing<Answer, Vars, Row>) {
  type Data = Received<Answer>;
  const client = useApolloClient();
  const document = query as TypedDocumentNode<Answer, OperationVariables>;
  const variablesOf = (number: number) => ({ ...filters, ...page(number) }) as OperationVariables;
  const first = useQuestion({ query: document, variables: variablesOf(1), skip, whole, fetchPolicy });

  const list = JSON.stringify([useAsker(), filters]);
  const [resets, countReset] = useReducer((count: number) => count + 1, 0);
  useEffect(() => client.onResetStore(async () => countReset()), [client]);

  // The pages after the first one, and how many kept rows there shall be.
  const beginning = { list, resets, later: [] as Data[], wanted: enough };
  const [grown, grow] = useState(beginning);
  // A reload that is on its way, or has failed, takes nothing from the screen yet.
  const fits = grown.list === list && (grown.resets === resets || first.loading || first.error !== undefined);
  const { later, wanted } = fits ? grown : beginning;
  const count = later.length;
  /** Puts what has come anew in its place, unless the list is another one by now. */
  const put = (at: number, data: Data) =>
    grow((now) =>
      now.list === list && now.later[at] && now.later[at] !== data
        ? { ...now, later: now.later.map((old, place) => (place === at ? data : old)) }
        : now,
    );

  const watched = useRef<{ unsubscribe: () => void }[]>([]);
  const watch = useEffectEvent((at: number) =>
    client
      .watchQuery({ query: document, variables: variablesOf(at + 2), fetchPolicy: 'cache-only' })
      // While everything is loaded anew the cache is empty.
      .subscribe(({ data }) => data && put(at, data as Data)),
  );
  const isCached = fetchPolicy !== 'no-cache';
  useEffect(() => {
    const all = watched.current;
    return () => {
      for (const one of all.splice(0)) one.unsubscribe();
    };
  }, [list]);
  useEffect(() => {
    for (const one of watched.current.splice(count)) one.unsubscribe();
    while (isCached && watched.current.length < count) watched.current.push(watch(watched.current.length));
  }, [list, count, isCached]);

  const answers = first.data ? [first.data, ...later] : [];
  const { rows: all, total, more } = joined(answers.map(read), id, size);
  const rows = keep ? all.filter(keep) : all;

  async function fetch(
    number: number,
  ): Promise<{ data: Data; error?: undefined } | { data?: undefined; error: ErrorLike }> {
    const { data, error } = await client
      .query({
        query: document,
        variables: variablesOf(number),
        fetchPolicy: isCached ? 'network-only' : 'no-cache',
        context: { whole },
      })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    return data ? { data: data as Data } : { error: error ?? new Error() };
  }

  const asking = useRef('');
  const [end, setEnd] = useState<{ next: string; error?: ErrorLike }>();
  const next = `${list} ${resets} ${count}`;
  const atEnd = end?.next === next ? end : undefined;
  // A page that did not come may come after a good reload: the line is back.
  const [reloading, noteReload] = useState(false);
  if (reloading !== first.loading) {
    noteReload(first.loading);
    if (end?.error && !first.loading && !first.error) setEnd(undefined);
  }

  /** Fetches pages until the work says that there are enough, and gives all rows; null when one of them did not come. */
  async function follow(wanted: number, isEnough: (rows: Row[]) => boolean) {
    if (asking.current === next) return null;
    asking.current = next;
    setEnd({ next });
    const found: Data[] = [];
    let state = joined(answers.map(read), id, size);
    let error: ErrorLike | undefined;
    while (state.more && !error && !(found.length && isEnough(state.rows))) {
      const answer = await fetch(answers.length + found.length + 1);
      if (asking.current !== next) return null;
      error = answer.error;
      if (answer.data) found.push(answer.data);
      state = joined([...answers, ...found].map(read), id, size);
    }
    // Whoever asks before the page is on the screen gets no second one.
    if (error) asking.current = '';
    grow((now) => ({ list, resets, later: [...(fits ? now.later : []), ...found], wanted }));
    setEnd(error && { next: `${list} ${resets} ${count + found.length}`, error });
    return error ? null : state.rows;
  }

  const show = async (wanted: number) => {
    if (more) await follow(wanted, (found) => !keep || found.filter(keep).length >= wanted);
  };
  const short =
    keep !== undefined && first.data !== undefined && !first.loading && more && !atEnd && rows.length < wanted;
  useEffect(() => {
    if (short) show(wanted);
  });

  /** The pages in sight; all of them where no list tells. */
  const sight = useRef([0, Infinity]);
  /** Those that may be old. */
  const renewal = useRef({ old: new Set<number>(), busy: false });
  const [late, setLate] = useState<ErrorLike>();
  /** Asks again for what is old and in sight, also when that changes meanwhile. */
  async function renew() {
    const own = renewal.current;
    if (own.busy || !own.old.size) return;
    own.busy = true;
    let error: ErrorLike | undefined;
    function next() {
      const [from = 0, to = 0] = sight.current;
      const number = [...own.old].find((one) => one >= from - 1 && one <= to + 1) ?? 0;
      return own.old.delete(number) && !error && renewal.current === own ? number : 0;
    }
    const lane = async () => {
      for (let number = next(); number; number = next()) {
        const answer = await fetch(number);
        error = answer.error ?? error;
        if (answer.data) put(number - 2, answer.data);
      }
    };
    await Promise.all(Array.from({ length: LANES }, lane));
    own.busy = false;
    if (renewal.current !== own) return;
    setLate(error);
    // A dead line rests until the first page comes again.
    if (error) own.old.clear();
  }
  function see({ viewableItems }: { viewableItems: readonly { index?: number | null }[] }) {
    const pageOf = (item = viewableItems[0]) => Math.floor(all.indexOf(rows[item?.index ?? 0] as Row) / size) + 1;
    sight.current = [pageOf(), pageOf(viewableItems.at(-1))];
    void renew();
  }
  // The later pages come anew with the first one, whoever asked for it, and when its rows have moved.
  const ids = first.data && `${resets} ${read(first.data).rows?.map(id).join(' ')}`;
  const followed = useRef<typeof ids>(undefined);
  const wasLoading = useRef(false);
  useEffect(() => {
    const isNew = followed.current !== ids || (wasLoading.current && !first.loading && !first.error);
    wasLoading.current = first.loading;
    if (!ids || !isNew) return;
    followed.current = ids;
    renewal.current = { old: new Set(later.map((_, at) => at + 2)), busy: false };
    void renew();
  });
  useAfterChange(first, !skip);

  return {
    rows,
    total,
    more,
    /** The answer with the first page. */
    data: first.data,
    /** The first page has come: without rows there are none. */
    answered: first.data !== undefined,
    /** The next pages are on their way, or could not be loaded. */
    loadingMore: atEnd !== undefined && !atEnd.error,
    failure: atEnd?.error,
    /** Lists call it while their end is in sight. After a failure only a press does so `again`, or a dead line never rests. */
    loadMore: async (again?: boolean) => {
      if (again || !atEnd?.error) await show(rows.length + enough);
    },
    /** Brings all the rest, as for a printed list. Null when that fails. */
    loadAll: async () => (more ? follow(wanted, () => false) : first.data ? all : null),
    loading: first.loading,
    failed: first.failed,
    error: first.data ? undefined : first.error,
    /** What went wrong when the pages were loaded last, also beside rows. */
    trouble: first.error ?? late,
    /** Lists tell it which rows are in sight. */
    see,
    /** Keeps the pages that are there, so that nothing moves. */
    refetch: first.refetch,
    /** From the first page on. */
    restart() {
      asking.current = '';
      renewal.current = { old: new Set(), busy: false };
      setLate(undefined);
      setEnd(undefined);
      grow(beginning);
      return first.refetch();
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
