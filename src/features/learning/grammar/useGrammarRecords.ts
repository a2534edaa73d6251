import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ensureGrammarTable, type GrammarRecord, getGrammarRecords } from './records';

const PAGE_SIZE = 10;

type Found = {
  /** The search to which the rows belong; undefined before the first answer. */
  search?: string;
  rows: readonly GrammarRecord[];
  page: number;
  more: boolean;
  loadingMore: boolean;
  /** The error if the first page could not be read. */
  trouble?: Error;
  /** The error if a later page could not be read. */
  failure?: Error;
};
const nothing: Found = { rows: [], page: 0, more: false, loadingMore: false };

/** The records that contain the searched text, as a list for `GrowingList`, which loads further pages while it is scrolled. */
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
    // Drop this answer if another search has begun meanwhile.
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
    /**
     * Loads the next page. The list calls this again and again while its end is in sight. So after a failure nothing is loaded until a
     * press on "Try Again", which sets `again`.
     */
    async loadMore(again?: boolean) {
      if (loading || !found.more || found.loadingMore || (found.failure && !again)) return;
      setFound((now) => ({ ...now, loadingMore: true, failure: undefined }));
      await load(found.page + 1);
    },
  };
}
