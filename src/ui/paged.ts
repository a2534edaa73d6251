import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef, useState } from 'react';
import { useAsk } from './data';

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
 * A list that grows as it is scrolled. The first page follows every refresh; the later ones stay as they came. A page that arrives
 * after the filters have changed is dropped, and a row that moved between two pages stands once.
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
  const first = useAsk({ query, variables: { ...filters, ...page(1) } as unknown as Vars, skip });
  const filter = JSON.stringify(filters);
  const [later, setLater] = useState<{ filter: string; pages: Page<Row>[] }>({ filter, pages: [] });
  const [failed, setFailed] = useState(false);
  const asking = useRef('');

  const pages = [...(first.data ? [read(first.data)] : []), ...(later.filter === filter ? later.pages : [])];
  const rows = [...new Map(pages.flatMap((one) => one.rows.map((row) => [id(row), row] as const))).values()];
  const last = pages.at(-1);
  const total = last?.total;
  const more =
    last !== undefined &&
    (total === undefined ? last.rows.length >= size : last.rows.length > 0 && rows.length < total);

  async function loadMore() {
    const number = pages.length + 1;
    if (!more || asking.current === `${filter} ${number}`) return;
    asking.current = `${filter} ${number}`;
    setFailed(false);
    const { data, error } = await client
      .query({
        query: query as TypedDocumentNode<Data, OperationVariables>,
        variables: { ...filters, ...page(number) } as OperationVariables,
        fetchPolicy: 'network-only',
      })
      .catch((error: unknown) => ({ data: undefined, error }));
    if (asking.current !== `${filter} ${number}`) return;
    asking.current = '';
    if (data && !error) {
      const next = read(data as Data);
      setLater((old) => ({ filter, pages: [...(old.filter === filter ? old.pages : []), next] }));
    } else setFailed(true);
  }

  return {
    rows,
    total,
    more,
    failed,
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
