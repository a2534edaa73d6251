import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Pill } from '@/ui/Pill';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import type { Landing } from '../landingData';
import { calendarItems, holidayItems, type Item, noticeItems } from './items';
import { card, IconTile, Row, Section } from './parts';

type ListProps = { items: readonly Item[]; onOpen: (item: Item) => void };

const spoken = ({ title, date }: Item) => (date ? `${title}, ${date}` : title);

const Events = ({ items, onOpen }: ListProps) => (
  <View style={card}>
    {items.map((item, index) => (
      <Pressable
        key={item.id}
        role="button"
        aria-label={spoken(item)}
        onPress={() => onOpen(item)}
        style={[styles.event, index > 0 && styles.line]}
      >
        <IconTile icon={item.icon} color={item.color} bg={item.bg} />
        <View style={{ flex: 1 }}>
          <Text style={styles.title}>{item.title}</Text>
          <Text style={styles.date}>{item.date}</Text>
        </View>
        <ChevronRight size={18} color={item.color} />
      </Pressable>
    ))}
  </View>
);

const Holidays = ({ items, onOpen }: ListProps) => (
  <Row>
    {items.map((item) => (
      <Pressable
        key={item.id}
        role="button"
        aria-label={spoken(item)}
        onPress={() => onOpen(item)}
        style={[card, styles.holiday]}
      >
        <IconTile icon={item.icon} color={item.color} bg={item.bg} />
        <Text numberOfLines={3} style={styles.title}>
          {item.title}
        </Text>
        <Text style={styles.date}>{item.date}</Text>
        <View style={{ flexGrow: 1 }} />
        <View style={styles.foot}>
          <Pill small text={item.badge} colors={[item.bg, item.color]} />
          <ChevronRight size={14} color={item.color} />
        </View>
      </Pressable>
    ))}
  </Row>
);

const Announcements = ({ items, onOpen }: ListProps) =>
  items.map((item) => (
    <Pressable
      key={item.id}
      role="button"
      aria-label={spoken(item)}
      onPress={() => onOpen(item)}
      style={[card, styles.announcement]}
    >
      <View style={styles.head}>
        <IconTile icon={item.icon} color={item.color} bg={item.bg} />
        <View style={{ flex: 1 }}>
          <Text style={styles.title}>{item.title}</Text>
          <Text style={styles.date}>{item.date}</Text>
        </View>
        <View style={{ maxWidth: '35%' }}>
          <Pill small letters="uppercase" text={item.badge} colors={[item.bg, item.color]} />
        </View>
      </View>
      {item.body ? <Text style={styles.body}>{item.body}</Text> : null}
      <View style={styles.more}>
        <Text style={[styles.moreText, { color: item.color }]}>Read more</Text>
        <ChevronRight size={14} color={item.color} />
      </View>
    </Pressable>
  ));

const SECTIONS = [
  { title: 'Academic Calendar', line: 'Key dates for the academic year', itemsOf: calendarItems, List: Events },
  { title: 'Upcoming Holidays', line: 'School holiday calendar', itemsOf: holidayItems, List: Holidays },
  { title: 'Latest Announcements', line: 'Stay in the loop', itemsOf: noticeItems, List: Announcements },
];

/** What the school has to say these days; a list without entries has no section. */
export const News = ({ landing, onOpen }: { landing: Landing; onOpen: (item: Item) => void }) =>
  SECTIONS.map(({ title, line, itemsOf, List }) => {
    const items = itemsOf(landing);
    return items.length ? (
      <Section key={title} title={title} line={line}>
        <List items={items} onOpen={onOpen} />
      </Section>
    ) : null;
  });

const styles = StyleSheet.create({
  event: { flexDirection: 'row', alignItems: 'center', gap: Spacing.md, padding: Spacing.md },
  line: { borderTopWidth: 1, borderColor: Colors.border },
  title: { fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.text },
  date: { marginTop: 2, fontSize: FontSize.sm, color: Colors.textSecondary },
  holiday: { width: 130, gap: Spacing.sm, padding: Spacing.md },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  announcement: { gap: Spacing.md, padding: Spacing.base },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: Spacing.md },
  body: { fontSize: FontSize.base, lineHeight: 21, color: Colors.textSecondary },
  more: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  moreText: { fontSize: FontSize.sm, fontWeight: FontWeight.bold },
});
