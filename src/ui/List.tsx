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
  /** Draws a row. A card that unfolds needs the row's id as its `key`, or it stays unfolded when the list uses it for another row. */
  row: (row: Row, at: number) => ReactElement;
  /** What kind of row it is, in a list where titles stand among the cards. The list never uses a title's view for a card. */
  kind?: (row: Row) => string;
  /** The space between the rows. Null for the rows of a table, which reach from edge to edge. */
  gap?: keyof typeof Spacing | null;
  /** For the register of a class. Browsers draw all its rows at once, so that the Tab key reaches each of them. */
  register?: boolean;
  /** Keeps the first row in sight, such as the titles of a table. */
  titled?: boolean;
  /** Stays above the rows. */
  header?: ReactNode;
  /** Stays below the rows, such as the button that saves them. */
  footer?: ReactNode;
  /** Stands above the first row and scrolls away with it. The list puts a gap between several parts, except in a register. */
  top?: ReactNode;
  /** Shown when there are no rows. */
  empty?: ReactElement | null;
  /** Stands below the last row. */
  end?: ReactElement | null;
  /** Loads the rows again when the list is pulled down. A refresh control of the caller's own may stand here instead. */
  reload?: (() => Promise<unknown>) | ReactElement | null;
  /** The colour of the refresh control. */
  color?: string;
  /** Called when the end of the list comes into sight, such as to load more rows. */
  onEnd?: () => unknown;
  /** Called with the rows that are in sight, whenever others come into sight. */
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
  // A school may list somebody twice. With two rows of one id, the list would mix them up when it is sorted.
  const unique = new Map(rows.map((one, at) => [id(one, at) || at, one]));
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      {header}
      <AboveKeyboard>
        <View style={{ flex: 1 }}>
          <Rows
            ref={ref}
            {...scrolledByKeys()}
            data={[...unique.values()]}
            keyExtractor={(one, at) => id(one, at) || String(at)}
            renderItem={({ item, index }) => (
              <PressRow value={id(item, index) || String(index)}>
                <View style={gap && { paddingBottom: Spacing[gap] }}>{row(item, index)}</View>
              </PressRow>
            )}
            drawDistance={register ? REGISTER_DRAW_DISTANCE : undefined}
            stickyHeaderIndices={titled && rows.length ? [0] : undefined}
            getItemType={kind}
            // Otherwise the list would scroll down by itself when a new row comes at the top, and nobody would see that row.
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
                {/* This empty part makes a gap between `top` and the rows. Without `top` there is no gap. */}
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
