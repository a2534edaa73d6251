import type { ErrorLike } from '@apollo/client';
import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { KeyboardAvoidingView, View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import type { Icon } from '@/ui/Button';
import { explain } from '@/ui/data';
import { type Failure, FailureCard } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ListFoot } from '@/ui/paged';
import { Colors, Spacing } from '@/ui/tokens';

export type People<Row> = {
  rows: readonly Row[];
  loading: boolean;
  failed: boolean;
  error?: ErrorLike;
  refetch: () => Promise<unknown>;
  /** Of a list that grows. */
  loadMore?: () => unknown;
  more?: boolean;
  loadingMore?: boolean;
  failure?: ErrorLike;
};

type ResultsProps<Row> = {
  people: People<Row>;
  id: (row: Row) => string | null | undefined;
  row: (row: Row) => ReactElement;
  waiting?: string;
  empty: { icon: Icon; title?: string; text: string };
  /** The screen's own words in place of the usual ones. */
  failure?: Failure;
  color: string;
  /** The screen's own header, which stays, and what scrolls away with the rows. */
  header: ReactElement;
  top?: ReactElement;
};

/** People below what was searched and chosen: on their way, none, not to be loaded, or as many as have come. */
export const Results = <Row,>({ people, id, row, waiting, empty, failure, color, header, top }: ResultsProps<Row>) => (
  <KeyboardAvoidingView behavior="padding" style={{ flex: 1, backgroundColor: Colors.background }}>
    {header}
    <FlashList
      data={people.rows}
      keyExtractor={(one) => id(one) ?? ''}
      keyboardShouldPersistTaps="handled"
      // Somebody of the last search who is found again would pull the search field out of sight.
      maintainVisibleContentPosition={{ disabled: true }}
      refreshControl={<GlobalRefreshControl />}
      contentContainerStyle={{ padding: Spacing.md }}
      ListHeaderComponent={top}
      ListEmptyComponent={
        people.failed ? (
          <FailureCard text={explain(people.error)} {...failure} onRetry={people.refetch} />
        ) : people.loading || (people.more && !people.failure) ? (
          <Placeholder text={waiting} color={color} />
        ) : people.failure ? null : (
          <Placeholder {...empty} />
        )
      }
      ListFooterComponent={
        people.loadMore && (people.rows.length || people.failure) ? (
          <ListFoot
            list={{ loadMore: people.loadMore, loadingMore: !!people.loadingMore, failure: people.failure }}
            color={color}
          />
        ) : null
      }
      onEndReached={people.loadMore}
      onEndReachedThreshold={0.5}
      renderItem={({ item }) => <View style={{ paddingBottom: Spacing.md }}>{row(item)}</View>}
    />
  </KeyboardAvoidingView>
);
