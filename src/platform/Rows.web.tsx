import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import {
  type ComponentRef,
  type ReactElement,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { ScrollView } from 'react-native';

export type RowsRef<Row> = FlashListRef<Row>;
type RowsProps<Row> = Omit<
  FlashListProps<Row>,
  'renderItem' | 'horizontal' | 'maintainVisibleContentPosition' | `List${string}`
> & {
  ref?: Ref<Pick<RowsRef<Row>, 'scrollToIndex'>>;
  renderItem: (at: { item: Row; index: number }) => ReactElement | null;
  onViewableItemsChanged?: (seen: { viewableItems: { index: number }[] }) => void;
  ListHeaderComponent?: ReactElement | null;
  ListEmptyComponent?: ReactElement | null;
  ListFooterComponent?: ReactElement | null;
};

export const REGISTER_DRAW_DISTANCE = 10_000;
/** How many rows are drawn at first. The others follow when these are on the screen. */
const FIRST_ROWS = 12;
/** The next page is loaded when the focus is this many rows before the end. Otherwise the Tab key would leave the list before it comes. */
const KEYS_AHEAD = 10;

/**
 * In browsers the rows stand in the page in their own order, since the Tab key and screen readers follow that. Empty space of the same
 * height replaces the rows that are far from the visible part.
 */
export function Rows<Row>({
  ref,
  data,
  keyExtractor = (_, at) => String(at),
  renderItem,
  stickyHeaderIndices,
  drawDistance = 1500,
  onViewableItemsChanged,
  onEndReached,
  ListHeaderComponent,
  ListEmptyComponent,
  ListFooterComponent,
  ...props
}: RowsProps<Row>) {
  const scroller = useRef<ComponentRef<typeof ScrollView> & HTMLElement>(null);
  const place = useRef<HTMLDivElement>(null);
  /** The elements of the drawn rows, by their keys. */
  const [views] = useState(() => new Map<string, HTMLElement>());
  /** Which rows are drawn, which one had the focus then, and how high each row was when it was drawn last. */
  const [drawn, draw] = useState({ from: 0, to: FIRST_ROWS, focus: -1, heights: new Map<string, number>() });
  const keys = data?.map(keyExtractor) ?? [];

  /** The top of each row in pixels, and the bottom of the last one. Rows that were never drawn count as high as the others on average. */
  function topsIn(heights: ReadonlyMap<string, number>) {
    const usual = [...heights.values()].reduce((sum, height) => sum + height, 0) / heights.size || 0;
    const tops = [0];
    for (const [at, key] of keys.entries()) tops.push((tops[at] ?? 0) + (heights.get(key) ?? usual));
    return tops;
  }
  function measure() {
    const heights = new Map(drawn.heights);
    for (const [key, view] of views) heights.set(key, view.offsetHeight);
    return { heights, tops: topsIn(heights) };
  }

  /** Draws the rows that are coming into sight, tells which ones are in sight, and loads more of them near the end. */
  const update = useEffectEvent(() => {
    const box = scroller.current;
    // The list has no height while its screen is hidden behind another one.
    if (!box?.clientHeight || !place.current || !keys.length) return;
    const { heights, tops } = measure();
    const top = box.scrollTop - place.current.offsetTop;
    const bottom = top + box.clientHeight;
    /** The rows that are at least partly in sight, or less than `ahead` pixels away from it. */
    const rowsWithin = (ahead: number) => ({
      from: tops.findIndex((_, at) => (tops[at + 1] ?? Infinity) > top - ahead),
      to: tops.findLastIndex((begin) => begin < bottom + ahead) + 1,
    });
    const near = rowsWithin(drawDistance / 2);
    const focus = keys.findIndex((key) => views.get(key)?.contains(document.activeElement));
    if (near.from < drawn.from || Math.min(near.to, keys.length) > drawn.to)
      draw({ ...rowsWithin(drawDistance), focus, heights });
    const seen = rowsWithin(0);
    onViewableItemsChanged?.({
      viewableItems: keys.slice(seen.from, seen.to).map((_, at) => ({ index: seen.from + at })),
    });
    const isNearEnd = bottom + box.clientHeight / 2 > (tops.at(-1) ?? 0);
    if (isNearEnd || (focus >= 0 && focus + KEYS_AHEAD >= keys.length)) onEndReached?.();
  });
  // This runs after every drawing, since the scrolled element may be another one by then, and the list may have a further page to load.
  useEffect(() => {
    const box = scroller.current;
    // The observer calls `update` also when it begins, not only when a size changes.
    const sizes = new ResizeObserver(() => update());
    for (const one of [box, place.current]) if (one) sizes.observe(one);
    const scrolled = () => update();
    box?.addEventListener('scroll', scrolled, { passive: true });
    return () => {
      sizes.disconnect();
      box?.removeEventListener('scroll', scrolled);
    };
  });

  useImperativeHandle(ref, () => ({
    async scrollToIndex({ index, animated, viewPosition = 0, viewOffset = 0 }) {
      const box = scroller.current;
      const { tops } = measure();
      const [top = 0, end = 0] = tops.slice(index);
      const free = (box?.clientHeight ?? 0) - (end - top);
      box?.scrollTo({ y: (place.current?.offsetTop ?? 0) + top - viewPosition * free + viewOffset, animated });
    },
  }));

  const tops = topsIn(drawn.heights);
  const isDrawn = (at: number) =>
    (at >= drawn.from && at < drawn.to) ||
    // The focused row and its neighbours are drawn however far the list is scrolled, so that it keeps the focus and Tab finds the next one.
    (drawn.focus >= 0 && Math.abs(at - drawn.focus) < 2) ||
    stickyHeaderIndices?.includes(at);
  const rows: ReactElement[] = [];
  let end = 0;
  for (const [index, item] of (data ?? []).entries()) {
    if (!isDrawn(index)) continue;
    const key = keys[index] ?? '';
    const top = tops[index] ?? 0;
    if (index > end) rows.push(<div key={`before ${key}`} style={{ height: top - (tops[end] ?? 0) }} />);
    rows.push(
      <Row
        key={key}
        name={key}
        views={views}
        item={item}
        index={index}
        renderItem={renderItem}
        sticky={stickyHeaderIndices?.includes(index)}
      />,
    );
    end = index + 1;
  }

  return (
    <ScrollView {...props} ref={scroller}>
      {ListHeaderComponent}
      <div ref={place}>
        {rows}
        <div style={{ height: (tops.at(-1) ?? 0) - (tops[end] ?? 0) }} />
      </div>
      {keys.length ? null : ListEmptyComponent}
      {ListFooterComponent}
    </ScrollView>
  );
}

type RowProps<Row> = {
  name: string;
  views: Map<string, HTMLElement>;
  item: Row;
  index: number;
  renderItem: RowsProps<Row>['renderItem'];
  sticky?: boolean;
};

/** A component of its own, so that React draws only the changed rows again. */
function Row<Item>({ name, views, item, index, renderItem, sticky }: RowProps<Item>) {
  return (
    <div
      ref={(view) => {
        if (view) views.set(name, view);
        return () => void views.delete(name);
      }}
      style={{ display: 'flow-root', ...(sticky && { position: 'sticky', top: 0, zIndex: 1 }) }}
    >
      {renderItem({ item, index })}
    </div>
  );
}
