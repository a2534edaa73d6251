import type { ErrorLike } from '@apollo/client';
import { FlashList } from '@shopify/flash-list';
import { type ComponentProps, isValidElement, type ReactElement, type ReactNode } from 'react';
import { View } from 'react-native';
import { AboveKeyboard } from './AboveKeyboard';
import { type Asked, explain, Outdated } from './data';
import { type Failure, FailureCard } from './ErrorScreen';
import { Placeholder } from './Placeholder';
import { ListFoot } from './paged';
import { usePageEnd } from './pageEnd';
import { usePalette } from './palette';
import { ReloadControl } from './ReloadControl';
import { Colors, Spacing } from './tokens';

type GrowingListProps<Row> = {
  /** What `usePagedList` gives. */
  list: {
    rows: readonly Row[];
    loading: boolean;
    failed: boolean;
    trouble?: ErrorLike;
    more: boolean;
    loadingMore: boolean;
    failure?: ErrorLike;
    loadMore: (again?: boolean) => unknown;
    see?: ComponentProps<typeof FlashList>['onViewableItemsChanged'];
    restart: () => Promise<unknown>;
  };
  id: (row: Row) => string | null | undefined;
  /** A card that unfolds needs the id as its key: the next row gets its place. */
  row: (row: Row, at: number) => ReactElement;
  /** Stays above the rows. */
  header?: ReactNode;
  color?: string;
  waiting?: string;
  /** What stands there once it is sure that there are no rows: a `Placeholder`, or a view of the screen's own. */
  empty: ComponentProps<typeof Placeholder> | ReactElement;
  /** The list's own words for a failure. */
  failure?: Failure;
  /** What a pull does; it begins the list anew without it, and nothing with null. */
  refresh?: ReactElement | null;
  /** Scrolls away with the rows. */
  top?: ReactElement;
  /** Below the last row. */
  end?: ReactElement;
};

/** How many rows the server has; null when it doesn't say. */
export const totalIn = (page: { total: string | number | null } | null | undefined) =>
  page?.total == null ? null : Number(page.total);

/** An answer that has no pages, in place of `usePagedList`. `restart` is for screens that reload more than that answer. */
export function unpaged<Row>(
  asked: Asked,
  rows: readonly Row[] | null | undefined,
  restart: () => Promise<unknown> = asked.refetch,
): GrowingListProps<Row>['list'] {
  const { loading, failed, error: trouble } = asked;
  return { rows: rows ?? [], loading, failed, trouble, restart, more: false, loadingMore: false, loadMore: () => {} };
}

/** Cards that come page by page as they are scrolled, or why there are none. An empty list beside an error is no empty list. */
export function GrowingList<Row>({
  list,
  id,
  row,
  header,
  color = Colors.primary,
  waiting,
  empty,
  failure,
  refresh = <ReloadControl reload={list.restart} color={color} />,
  top,
  end,
}: GrowingListProps<Row>) {
  const { background } = usePalette();
  const paddingBottom = usePageEnd();
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      {header}
      <AboveKeyboard>
        <FlashList
          data={list.rows}
          keyExtractor={(one) => id(one) ?? ''}
          renderItem={({ item, index }) => <View style={{ paddingBottom: Spacing.md }}>{row(item, index)}</View>}
          // New rows stand at the top, where they are to be seen.
          maintainVisibleContentPosition={{ disabled: true }}
          keyboardShouldPersistTaps="handled"
          refreshControl={refresh ?? undefined}
          onViewableItemsChanged={list.see}
          onEndReached={list.loadMore}
          onEndReachedThreshold={0.3}
          contentContainerStyle={{ padding: Spacing.base, paddingBottom }}
          ListHeaderComponent={
            <>
              {top}
              {list.rows.length ? (
                <Outdated asked={{ error: list.trouble, loading: list.loading, refetch: list.restart }} />
              ) : null}
            </>
          }
          ListEmptyComponent={
            list.failure ? null : list.loading || list.more ? (
              <Placeholder text={waiting} color={color} />
            ) : list.failed || list.trouble ? (
              <FailureCard text={explain(list.trouble)} onRetry={list.restart} {...failure} />
            ) : isValidElement(empty) ? (
              empty
            ) : (
              <Placeholder {...(empty as ComponentProps<typeof Placeholder>)} />
            )
          }
          ListFooterComponent={
            <>
              {list.rows.length ? end : null}
              {list.rows.length || list.failure ? <ListFoot list={list} color={color} /> : null}
            </>
          }
        />
      </AboveKeyboard>
    </View>
  );
}
