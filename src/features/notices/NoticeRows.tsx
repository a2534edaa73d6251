import type { ErrorLike } from '@apollo/client';
import { FlashList } from '@shopify/flash-list';
import Bell from 'lucide-react-native/icons/bell';
import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { explain } from '@/ui/data';
import { FailureCard } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { Spacing } from '@/ui/tokens';
import { type Notice, noticeId } from './useNotices';

type NoticeRowsProps = {
  list: {
    rows: readonly Notice[];
    failed: boolean;
    loading: boolean;
    data?: unknown;
    error?: ErrorLike;
    refetch: () => Promise<unknown>;
  };
  row: (notice: Notice) => ReactNode;
  empty: readonly [title: string, text?: string];
  waiting?: string;
  /** The list's own words for a failure. */
  failure?: Parameters<typeof FailureCard>[0];
  color: string;
  /** What a pull does; it asks the list again without it. */
  reload?: () => Promise<unknown>;
  onEnd?: () => unknown;
  head?: ReactElement;
  foot?: ReactElement;
  /** Free room under the last notice. */
  end?: number;
};

/** Notices below one another, or why there are none. */
export const NoticeRows = ({
  list,
  row,
  empty: [title, text],
  waiting,
  failure,
  color,
  reload = list.refetch,
  onEnd,
  head,
  foot,
  end = Spacing.xl,
}: NoticeRowsProps) => (
  <FlashList
    data={list.rows}
    keyExtractor={noticeId}
    // A recycled card would stay unfolded for the next notice.
    renderItem={({ item }) => (
      <View key={noticeId(item)} style={{ paddingBottom: Spacing.md }}>
        {row(item)}
      </View>
    )}
    // New notices stand at the top, where they are to be seen.
    maintainVisibleContentPosition={{ disabled: true }}
    refreshControl={<ReloadControl reload={reload} color={color} />}
    onEndReached={onEnd}
    contentContainerStyle={{ padding: Spacing.base, paddingBottom: end }}
    ListHeaderComponent={head}
    ListFooterComponent={foot}
    ListEmptyComponent={
      list.failed ? (
        <FailureCard text={explain(list.error)} onRetry={list.refetch} {...failure} />
      ) : list.data ? (
        <Placeholder icon={Bell} title={title} text={text} />
      ) : (
        <Placeholder text={waiting} color={color} />
      )
    }
  />
);
