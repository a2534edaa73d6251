import type { ErrorLike } from '@apollo/client';
import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { explain } from '@/ui/data';
import { type Failure, FailureCard } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ListFoot } from '@/ui/paged';
import { ReloadControl } from '@/ui/ReloadControl';
import { Spacing } from '@/ui/tokens';

type GrowingListProps<Row> = {
  /** What `usePagedList` gives. */
  list: {
    rows: readonly Row[];
    answered: boolean;
    more: boolean;
    loadingMore: boolean;
    failure?: ErrorLike;
    failed: boolean;
    error?: ErrorLike;
    loadMore: () => unknown;
    restart: () => Promise<unknown>;
  };
  id: (row: Row) => string;
  row: (row: Row) => ReactElement;
  color: string;
  waiting: string;
  /** What stands there once it is sure that there are no rows. */
  empty: ReactElement;
  failure?: Failure;
  head?: ReactElement;
  /** Below the last row. */
  end?: ReactElement;
};

/** How many rows the server has; null when it doesn't say. */
export const totalOf = (page: { total: string | number | null } | null) =>
  page?.total == null ? null : Number(page.total);

/** Cards that grow as they are scrolled, or why there are none. */
export function GrowingList<Row>({ list, id, row, color, waiting, empty, failure, head, end }: GrowingListProps<Row>) {
  const { bottom } = useSafeAreaInsets();
  const isSure = list.answered && !list.more;
  return (
    <FlashList
      data={list.rows}
      keyExtractor={id}
      renderItem={({ item }) => <View style={{ paddingBottom: Spacing.md }}>{row(item)}</View>}
      // New ones stand at the top, where they are to be seen.
      maintainVisibleContentPosition={{ disabled: true }}
      refreshControl={<ReloadControl reload={list.restart} color={color} />}
      onEndReached={list.loadMore}
      contentContainerStyle={{ padding: Spacing.base, paddingBottom: Spacing.base + bottom }}
      ListHeaderComponent={head}
      ListEmptyComponent={
        list.failed ? (
          <FailureCard text={explain(list.error)} onRetry={list.restart} {...failure} />
        ) : isSure ? (
          empty
        ) : list.failure ? null : (
          <Placeholder text={waiting} color={color} />
        )
      }
      ListFooterComponent={
        <>
          {list.rows.length ? end : null}
          {list.rows.length || list.failure ? <ListFoot list={list} color={color} /> : null}
        </>
      }
    />
  );
}
