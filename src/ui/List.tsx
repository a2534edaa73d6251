import { FlashList } from '@shopify/flash-list';
import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { AboveKeyboard } from './AboveKeyboard';
import { PageNotes, useNoteRoom } from './Note';
import { usePageEnd } from './pageEnd';
import { usePalette } from './palette';
import { ReloadControl } from './ReloadControl';
import { Spacing } from './tokens';

export type ListProps<Row> = {
  rows: readonly Row[];
  id: (row: Row, at: number) => string | null | undefined;
  /** A card that unfolds needs the id as its key: the next row gets its place. */
  row: (row: Row, at: number) => ReactElement;
  /** Names the kinds of rows, where titles stand among the cards. */
  kind?: (row: Row) => string;
  gap?: keyof typeof Spacing;
  /** Stays above the rows. */
  header?: ReactNode;
  /** Scrolls away with the rows. */
  top?: ReactElement | null;
  /** In place of the rows when there are none. */
  empty?: ReactElement | null;
  /** Below the last row. */
  end?: ReactElement | null;
  /** What a pull does: it asks the list's own question again, or is a control of another kind. */
  reload?: (() => Promise<unknown>) | ReactElement | null;
  /** Of the control. */
  color?: string;
  /** While the end is in sight. */
  onEnd?: () => unknown;
  /** Hears which rows are in sight. */
  onSee?: (seen: { viewableItems: readonly { index?: number | null }[] }) => void;
};

/** The frame of every list of cards. It ends above the keyboard and the phone's own buttons. */
export function List<Row>({
  rows,
  id,
  row,
  kind,
  gap = 'md',
  header,
  top,
  empty,
  end,
  reload,
  color,
  onEnd,
  onSee,
}: ListProps<Row>) {
  const { background } = usePalette();
  const paddingBottom = usePageEnd() + useNoteRoom();
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      {header}
      <AboveKeyboard>
        <FlashList
          // The keys scroll it, also where it holds nothing to press.
          tabIndex={0}
          data={rows}
          keyExtractor={(one, at) => id(one, at) || String(at)}
          renderItem={({ item, index }) => <View style={{ paddingBottom: Spacing[gap] }}>{row(item, index)}</View>}
          getItemType={kind}
          // New rows stand at the top, where they are to be seen.
          maintainVisibleContentPosition={{ disabled: true }}
          keyboardShouldPersistTaps="handled"
          refreshControl={
            typeof reload === 'function' ? <ReloadControl reload={reload} color={color} /> : (reload ?? undefined)
          }
          onViewableItemsChanged={onSee}
          onEndReached={onEnd}
          onEndReachedThreshold={0.5}
          contentContainerStyle={{ padding: Spacing.base, paddingBottom }}
          ListHeaderComponent={top}
          ListEmptyComponent={empty}
          ListFooterComponent={end}
        />
        <PageNotes />
      </AboveKeyboard>
    </View>
  );
}
