import Calendar from 'lucide-react-native/icons/calendar';
import X from 'lucide-react-native/icons/x';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, IconButton } from '@/ui/Button';
import { Pill } from '@/ui/Pill';
import { Sheet } from '@/ui/Sheet';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import type { Item } from './items';
import { IconTile } from './parts';

/** All that the school says about an event, a holiday or an announcement. */
export function DetailModal({ payload, onClose }: { payload: Item | null; onClose: () => void }) {
  // Kept while the sheet slides away.
  const [item, keep] = useState(payload);
  if (payload && payload !== item) keep(payload);

  return (
    <Sheet open={!!payload} onClose={onClose} height={0.82} backdrop="rgba(15, 23, 42, 0.55)">
      {item ? (
        <>
          <View style={styles.head}>
            <IconTile icon={item.icon} color={item.color} bg={item.bg} size={48} />
            <View style={{ flex: 1 }}>
              <Text role="heading" numberOfLines={2} style={styles.title}>
                {item.title}
              </Text>
              <Text style={styles.date}>{item.date}</Text>
            </View>
            <IconButton label="Close" icon={X} onPress={onClose} style={styles.close} />
          </View>
          <View style={styles.pills}>
            <Pill small letters="uppercase" text={item.badge} colors={[item.bg, item.color]} />
            {item.kind === 'calendar' ? (
              <View style={styles.when}>
                <Calendar size={13} color={Colors.textSecondary} />
                <Text style={styles.whenText}>{item.date}</Text>
              </View>
            ) : null}
          </View>
          <ScrollView style={styles.body} contentContainerStyle={{ gap: Spacing.sm, padding: Spacing.lg }}>
            <Text style={styles.label}>Details</Text>
            <Text style={styles.details}>{item.details}</Text>
          </ScrollView>
          <Button
            label="Close"
            color={item.color}
            onPress={onClose}
            style={{ marginTop: Spacing.sm, marginHorizontal: Spacing.lg }}
          />
        </>
      ) : null}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: Spacing.md, padding: Spacing.lg, paddingBottom: Spacing.md },
  title: { fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text },
  date: { marginTop: 2, fontSize: FontSize.sm, color: Colors.textSecondary },
  close: { borderRadius: Radius.full, backgroundColor: Colors.surfaceAlt },
  pills: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: Spacing.sm,
    paddingHorizontal: Spacing.lg,
    paddingBottom: Spacing.base,
  },
  when: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.xs,
    paddingHorizontal: Spacing.sm,
    paddingVertical: 3,
    borderRadius: Radius.full,
    backgroundColor: Colors.background,
  },
  whenText: { flexShrink: 1, fontSize: FontSize.xs, fontWeight: FontWeight.medium, color: Colors.textSecondary },
  body: { flexGrow: 0, flexShrink: 1, borderTopWidth: 1, borderColor: Colors.border },
  label: {
    fontSize: FontSize.xs,
    fontWeight: FontWeight.bold,
    letterSpacing: 0.8,
    textTransform: 'uppercase',
    color: Colors.textSecondary,
  },
  details: { fontSize: FontSize.base, lineHeight: 22, color: Colors.text },
});
