/*
 * Draws the school's dated lists, each in a layout of its own. `LISTS` pairs a function that picks
 * the items out of the landing data with a component that draws them, and `News` runs through
 * these pairs. The components keep no state: a tap hands the whole item to `onOpen`, and the
 * caller decides how to show it.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { View } from 'react-native';
import { Card, Column, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Landing } from '../landingData';
import { calendarItems, holidayItems, type Item, noticeItems } from './items';
import { Chapter, IconTile, Row } from './parts';

/**
 * The three list components share these props, which lets `News` render whichever `List` an entry
 * names.
 */
type ListProps = { items: readonly Item[]; onOpen: (item: Item) => void };

/**
 * The label for screen readers. An item without a date is read as its title alone, with no comma
 * left at the end.
 */
const spoken = ({ title, date }: Item) => (date ? `${title}, ${date}` : title);

/**
 * Callers spread a whole item into it, but only the title and the date are used.
 */
const Head = ({ title, date }: Item) => (
  <Column>
    <Words bold>{title}</Words>
    <Words size="sm" quiet>
      {date}
    </Words>
  </Column>
);

/**
 * One card holds all the rows. Its gap and padding are 0, so that the padding lies inside each
 * pressable row. `index && 1` gives the first row a border of 0 and later rows a line of 1 above
 * them.
 */
const Events = ({ items, onOpen }: ListProps) => (
  <Card framed style={{ gap: 0, padding: 0 }}>
    {items.map((item, index) => (
      <Press
        key={item.id}
        role="button"
        aria-label={spoken(item)}
        onPress={() => onOpen(item)}
        style={{ padding: Spacing.md, borderTopWidth: index && 1, borderColor: Colors.border }}
      >
        <Line gap="md">
          <IconTile icon={item.icon} color={item.color} bg={item.bg} />
          <Head {...item} />
          <ChevronRight size={18} color={item.color} />
        </Line>
      </Press>
    ))}
  </Card>
);

/**
 * The empty `View` with `flexGrow` takes up the spare height, so the badge stays at the bottom
 * even where a title needs fewer than its three lines.
 */
const Holidays = ({ items, onOpen }: ListProps) => (
  <Row>
    {items.map((item) => (
      <Card
        key={item.id}
        framed
        aria-label={spoken(item)}
        onPress={() => onOpen(item)}
        style={{ width: 130, padding: Spacing.md }}
      >
        <IconTile icon={item.icon} color={item.color} bg={item.bg} />
        <Words bold lines={3}>
          {item.title}
        </Words>
        <Words size="sm" quiet style={{ marginTop: 2 }}>
          {item.date}
        </Words>
        <View style={{ flexGrow: 1 }} />
        <Line apart>
          <Pill small text={item.badge} colors={[item.bg, item.color]} />
          <ChevronRight size={14} color={item.color} />
        </Line>
      </Card>
    ))}
  </Row>
);

/**
 * Returns a bare array, so the cards become direct children of the `Chapter` and take their
 * spacing from its gap. `body` is already shortened, while the tap passes on the item with its
 * full `details`.
 */
const Announcements = ({ items, onOpen }: ListProps) =>
  items.map((item) => (
    <Card key={item.id} framed aria-label={spoken(item)} onPress={() => onOpen(item)} style={{ gap: Spacing.md }}>
      <Line top gap="md">
        <IconTile icon={item.icon} color={item.color} bg={item.bg} />
        <Head {...item} />
        <View style={{ maxWidth: '35%' }}>
          <Pill small letters="uppercase" text={item.badge} colors={[item.bg, item.color]} />
        </View>
      </Line>
      {item.body ? (
        <Words quiet style={{ lineHeight: 21 }}>
          {item.body}
        </Words>
      ) : null}
      <Line gap="xs">
        <Words size="sm" bold color={item.color}>
          Read more
        </Words>
        <ChevronRight size={14} color={item.color} />
      </Line>
    </Card>
  ));

/**
 * The order here is the order on the page. The array reads the components as soon as the module
 * loads, so it has to stay below their `const` definitions.
 */
const LISTS = [
  { title: 'Academic Calendar', line: 'Key dates for the academic year', itemsOf: calendarItems, List: Events },
  { title: 'Upcoming Holidays', line: 'School holiday calendar', itemsOf: holidayItems, List: Holidays },
  { title: 'Latest Announcements', line: 'Stay in the loop', itemsOf: noticeItems, List: Announcements },
];

/** The school's events, holidays and announcements. A list without entries is left out. */
export const News = ({ landing, onOpen }: { landing: Landing; onOpen: (item: Item) => void }) =>
  LISTS.map(({ title, line, itemsOf, List }) => {
    // Empty both when the school has switched the list off and when it has no entries, so the
    // heading disappears in either case.
    const items = itemsOf(landing);
    return items.length ? (
      <Chapter key={title} title={title} line={line}>
        <List items={items} onOpen={onOpen} />
      </Chapter>
    ) : null;
  });
