import type { Asked } from '@/ui/data';

/** The rows of an answer that has no pages, as `GrowingList` takes them. `restart` asks for more than that answer. */
export const wholeList = <Row>(
  { error, failed, loading, refetch }: Asked,
  rows: readonly Row[] | null | undefined,
  restart: () => Promise<unknown> = refetch,
) => ({
  rows: rows ?? [],
  loading,
  failed,
  trouble: error,
  restart,
  more: false,
  loadingMore: false,
  loadMore: () => {},
});
