import type { ErrorLike } from '@apollo/client';
import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import type { Icon } from './Button';
import { explain } from './data';
import { type Failure, FailureCard } from './ErrorScreen';
import { Placeholder } from './Placeholder';
import { ListFoot } from './paged';
import { Spacing } from './tokens';

type GrowingRowsProps<Row> = {
  /** As `usePagedList` gives it. */
  list: {
    rows: readonly Row[];
    loading: boolean;
    failed: boolean;
    trouble?: ErrorLike;
    more: boolean;
    loadingMore: boolean;
    failure?: ErrorLike;
    loadMore: () => unknown;
    refetch: () => Promise<unknown>;
  };
  id: (row: Row) => string;
  row: (row: Row) => ReactElement;
  waiting?: string;
  empty: { icon: Icon; title: string; text?: string };
  /** The list's own words for a failure. */
  failure?: Failure;
  /** What a pull does. */
  refresh?: ReactElement;
  /** Scrolls away with the rows. */
  top?: ReactElement;
};

/** Rows that come page by page, or why there are none. An empty list beside an error is no empty list. */
export const GrowingRows = <Row,>({ list, id, row, waiting, empty, failure, refresh, top }: GrowingRowsProps<Row>) => (
  <FlashList
    data={list.rows}
    keyExtractor={id}
    renderItem={({ item }) => <View style={{ paddingBottom: Spacing.md }}>{row(item)}</View>}
    // New rows stand at the top, where they are to be seen.
    maintainVisibleContentPosition={{ disabled: true }}
    keyboardShouldPersistTaps="handled"
    refreshControl={refresh}
    contentContainerStyle={{ padding: Spacing.base }}
    onEndReached={list.loadMore}
    onEndReachedThreshold={0.3}
    ListHeaderComponent={top}
    ListEmptyComponent={
      list.failure ? null : list.loading || list.more ? (
        <Placeholder text={waiting} />
      ) : list.failed || list.trouble ? (
        <FailureCard text={explain(list.trouble)} onRetry={list.refetch} {...failure} />
      ) : (
        <Placeholder {...empty} />
      )
    }
    ListFooterComponent={list.rows.length || list.failure ? <ListFoot list={list} /> : null}
  />
);
