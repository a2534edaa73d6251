import type { ReactElement, ReactNode, Ref } from 'react';
import { View } from 'react-native';
import { scrolledByKeys } from '@/platform/keys';
import { REGISTER_DRAW_DISTANCE, Rows, type RowsRef } from '@/platform/Rows';
import { AboveKeyboard } from './AboveKeyboard';
import { PageNotes, useNoteRoom } from './Note';
import { PressRow } from './Press';
import { usePageEnd } from './pageEnd';
import { usePalette } from './palette';
import { ReloadControl } from './ReloadControl';
import { Spacing } from './tokens';

export type ListProps<Row> = {
  ref?: Ref<RowsRef<Row>>;
  rows: readonly Row[];
  id: (row: Row, at: number) => string | null | undefined;
  /** A card that unfolds needs the id as its key: the next row gets its place. */
  row: (row: Row, at: number) => ReactElement;
  /** Names the kinds of rows, where titles stand among the cards. */
  kind?: (row: Row) => string;
  /** Null for the rows of a table, which reach from edge to edge. */
  gap?: keyof typeof Spacing | null;
  /** People go from row to row: all of a class are there from the beginning, for the keyboard too. */
  register?: boolean;
  /** The first row stays in sight, as the titles of a table do. */
  titled?: boolean;
  /** Stays above the rows. */
  header?: ReactNode;
  /** Stays below the rows, such as what saves them. */
  footer?: ReactNode;
  /** Scrolls away with the rows. One part or several: the list spaces them, but for a register's. */
  top?: ReactNode;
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
  ref,
  rows,
  id,
  row,
  kind,
  gap = 'md',
  register,
  titled,
  header,
  footer,
  top,
  empty,
  end,
  reload,
  color,
  onEnd,
  onSee,
}: ListProps<Row>) {
  const { background } = usePalette();
  const pageEnd = usePageEnd();
  const bottom = footer ? Spacing.base : pageEnd;
  const noteRoom = useNoteRoom();
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      {header}
      <AboveKeyboard>
        <View style={{ flex: 1 }}>
          <Rows
            ref={ref}
            {...scrolledByKeys()}
            data={rows}
            keyExtractor={(one, at) => id(one, at) || String(at)}
            renderItem={({ item, index }) => (
              <PressRow value={id(item, index) || String(index)}>
                <View style={gap && { paddingBottom: Spacing[gap] }}>{row(item, index)}</View>
              </PressRow>
            )}
            drawDistance={register ? REGISTER_DRAW_DISTANCE : undefined}
            stickyHeaderIndices={titled && rows.length ? [0] : undefined}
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
            contentContainerStyle={{
              paddingHorizontal: gap ? Spacing.base : 0,
              paddingTop: register ? 0 : Spacing.base,
              paddingBottom: bottom + noteRoom,
            }}
            ListHeaderComponent={
              <View style={{ gap: register ? 0 : Spacing.md }}>
                {top}
                {/* The gap before the rows, which is only there below something. */}
                <View />
              </View>
            }
            ListEmptyComponent={empty}
            ListFooterComponent={end}
          />
          <PageNotes bottom={bottom} />
        </View>
        {footer}
      </AboveKeyboard>
    </View>
  );
}
