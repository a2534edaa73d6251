import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useContext, useEffect, useReducer, useRef, useState } from 'react';
import { DataOwner, useAsk } from './data';

type Page<Row> = { rows: readonly Row[]; total?: number };

type Paged<Data, Vars extends OperationVariables, Row> = {
  query: TypedDocumentNode<Data, Vars>;
  /** The filters alone; a change of theirs starts again at the first page. */
  filters: Partial<NoInfer<Vars>>;
  /** The variables that ask for page 1, 2 and so on. */
  page: (number: number) => Partial<NoInfer<Vars>>;
  size: number;
  read: (data: Data) => Page<Row>;
  id: (row: Row) => string;
  skip?: boolean;
};

/**
 * A list that grows as it is scrolled. The first page follows every refresh; the later ones stay as they came, until everything is
 * loaded anew, as for another year. A page that arrives after the filters have changed is dropped, and a row that moved between two
 * pages stands once.
 */
export function usePagedList<Data, Vars extends OperationVariables, Row>({
  query,
  filters,
  page,
  size,
  read,
  id,
  skip,
}: Paged<Data, Vars, Row>) {
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  const first = useAsk({ query, variables: { ...filters, ...page(1) } as unknown as Vars, skip });
  const list = JSON.stringify([owner, filters]);
  const [resets, countReset] = useReducer((count: number) => count + 1, 0);
  const [later, setLater] = useState<{ list: string; resets: number; pages: Page<Row>[] }>({ list, resets, pages: [] });
  const [failed, setFailed] = useState('');
  const asking = useRef('');

  useEffect(() => client.onResetStore(async () => countReset()), [client]);

  // A reload that is on its way, or has failed, takes nothing from the screen yet.
  const fits = later.list === list && (later.resets === resets || first.loading || first.error !== undefined);
  const pages = first.data ? [read(first.data), ...(fits ? later.pages : [])] : [];
  const rows = [...new Map(pages.flatMap((one) => one.rows.map((row) => [id(row), row] as const))).values()];
  const last = pages.at(-1);
  const total = last?.total;
  const more =
    last !== undefined &&
    (total === undefined ? last.rows.length >= size : last.rows.length > 0 && rows.length < total);
  const number = pages.length + 1;
  const next = `${list} ${resets} ${number}`;

  async function loadMore() {
    if (!more || asking.current === next) return;
    asking.current = next;
    setFailed('');
    const { data, error } = await client
      .query({
        query: query as TypedDocumentNode<Data, OperationVariables>,
        variables: { ...filters, ...page(number) } as OperationVariables,
        fetchPolicy: 'network-only',
      })
      .catch((error: unknown) => ({ data: undefined, error }));
    if (asking.current !== next) return;
    asking.current = '';
    if (data && !error) setLater({ list, resets, pages: [...pages.slice(1), read(data as Data)] });
    else setFailed(next);
  }

  return {
    rows,
    total,
    more,
    failed: failed === next,
    loadMore,
    loading: first.loading,
    error: first.data ? undefined : first.error,
    refetch: first.refetch,
  };
}

/** The value once it has stood still for `time` milliseconds: what a search box asks for. */
export function useDebounce<Value>(value: Value, time: number) {
  const [still, setStill] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setStill(value), time);
    return () => clearTimeout(timer);
  }, [value, time]);
  return still;
}
