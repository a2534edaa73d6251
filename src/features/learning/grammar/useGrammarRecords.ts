import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ensureGrammarTable, type GrammarRecord, getGrammarRecords } from './records';

const PAGE_SIZE = 10;

type Found = {
  /** What the rows were looked for by; nothing before the first answer. */
  search?: string;
  rows: readonly GrammarRecord[];
  page: number;
  more: boolean;
  loadingMore: boolean;
  /** Why the first page, or a later one, did not come. */
  trouble?: Error;
  failure?: Error;
};
const nothing: Found = { rows: [], page: 0, more: false, loadingMore: false };

/** The records that hold the search, page by page as they are scrolled, for `GrowingList`. */
export function useGrammarRecords(search: string) {
  const [found, setFound] = useState(nothing);
  const asking = useRef('');

  async function load(page: number) {
    const question = `${page} ${search}`;
    if (asking.current === question) return;
    asking.current = question;
    let rows: GrammarRecord[] | undefined;
    let error: Error | undefined;
    try {
      await ensureGrammarTable();
      rows = await getGrammarRecords(page, PAGE_SIZE, search);
    } catch (reason) {
      console.warn('Unable to load grammar records:', reason);
      error = reason as Error;
    }
    // Another search has begun.
    if (asking.current !== question) return;
    asking.current = '';
    setFound((now) => {
      const before = page === 1 ? { ...nothing, search } : { ...now, loadingMore: false };
      if (!rows) return { ...before, [page === 1 ? 'trouble' : 'failure']: error };
      const known = new Set(before.rows.map(({ id }) => id));
      const all = [...before.rows, ...rows.filter(({ id }) => !known.has(id))];
      return { ...before, rows: all, page, more: rows.length === PAGE_SIZE };
    });
  }

  const begin = useEffectEvent(() => load(1));
  useEffect(() => {
    begin();
  }, [search]);

  const loading = found.search !== search;
  return {
    ...found,
    loading,
    failed: found.trouble !== undefined,
    restart: () => load(1),
    /** After a failure only a press loads `again`: lists call it for as long as their end is in sight. */
    async loadMore(again?: boolean) {
      if (loading || !found.more || found.loadingMore || (found.failure && !again)) return;
      setFound((now) => ({ ...now, loadingMore: true, failure: undefined }));
      await load(found.page + 1);
    },
  };
}
