import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { explain } from '@/ui/data';
import { type Failure, FailureCard } from '@/ui/ErrorScreen';
import { ListFoot, type usePagedList } from '@/ui/paged';
import { ReloadControl } from '@/ui/ReloadControl';
import { Spacing } from '@/ui/tokens';

type Growing<Row> = Omit<ReturnType<typeof usePagedList<unknown, Record<string, never>, Row>>, 'data'>;

type PeopleListProps<Row> = {
  list: Growing<Row>;
  id: (person: Row) => string;
  card: (person: Row) => ReactElement;
  color: string;
  waiting: ReactElement;
  empty: ReactElement;
  failure: Failure;
};

/** People who come page by page. Nobody is said to be missing before all have come. */
export const PeopleList = <Row,>({ list, id, card, color, waiting, empty, failure }: PeopleListProps<Row>) => (
  <FlashList
    data={list.rows}
    keyExtractor={id}
    keyboardShouldPersistTaps="handled"
    // Somebody of the last search who is found again would pull the list away from its top.
    maintainVisibleContentPosition={{ disabled: true }}
    refreshControl={<ReloadControl reload={list.restart} color={color} />}
    contentContainerStyle={{ padding: Spacing.base }}
    onEndReached={list.loadMore}
    onEndReachedThreshold={0.35}
    ListEmptyComponent={
      list.failed ? (
        <FailureCard text={explain(list.error)} {...failure} onRetry={list.refetch} />
      ) : list.answered && !list.more ? (
        empty
      ) : list.failure ? null : (
        waiting
      )
    }
    ListFooterComponent={list.rows.length || list.failure ? <ListFoot list={list} color={color} /> : null}
    renderItem={({ item }) => <View style={{ paddingBottom: Spacing.md }}>{card(item)}</View>}
  />
);

/** How many people there are: "…" until it is known, "—" when it could not be loaded. */
export const headCount = ({ answered, loading, total, rows }: Growing<unknown>) =>
  answered ? String(total ?? rows.length) : loading ? '…' : '—';
