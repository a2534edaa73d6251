// What several sections of the page are made of.
import Ionicons from '@expo/vector-icons/Ionicons';
import Star from 'lucide-react-native/icons/star';
import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

type Name = ComponentProps<typeof Ionicons>['name'];
const known = (name: string | undefined): name is Name => Object.hasOwn(Ionicons.glyphMap, name ?? '');

type IconTileProps = { icon: string | undefined; color: string; bg: string; size?: number };
/** A picture whose name the school may have written itself: it waits for a font, which the line icons don't. */
export const IconTile = ({ icon, color, bg, size = 40 }: IconTileProps) => (
  <View style={[styles.tile, { width: size, height: size, backgroundColor: bg }]}>
    <Ionicons aria-hidden name={known(icon) ? icon : 'ellipse-outline'} size={size / 2} color={color} />
  </View>
);

export const Stars = ({ size = 14 }: { size?: number }) => (
  <View aria-hidden style={{ flexDirection: 'row', gap: 2 }}>
    {['1', '2', '3', '4', '5'].map((star) => (
      <Star key={star} size={size} strokeWidth={0} fill="#F59E0B" />
    ))}
  </View>
);

type SectionProps = { title: string; line?: string; children: ReactNode };
export const Section = ({ title, line, children }: SectionProps) => (
  <View style={styles.section}>
    <View style={{ gap: 2 }}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {line ? <Text style={styles.line}>{line}</Text> : null}
    </View>
    {children}
  </View>
);

/** Cards side by side that run on beyond the edge of the screen. */
export const Row = ({ children }: { children: ReactNode }) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.row} contentContainerStyle={styles.cards}>
    {children}
  </ScrollView>
);

export const card: ViewStyle = {
  ...Shadow.sm,
  borderWidth: 1,
  borderColor: Colors.border,
  borderRadius: Radius.lg,
  backgroundColor: Colors.surface,
};

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center', borderRadius: Radius.md },
  section: { gap: Spacing.md, paddingHorizontal: Spacing.base },
  title: { fontSize: FontSize.xl, fontWeight: FontWeight.extraBold, color: Colors.text },
  line: { fontSize: FontSize.base, color: Colors.textSecondary },
  row: { marginHorizontal: -Spacing.base, flexGrow: 0 },
  cards: { flexGrow: 1, gap: Spacing.md, paddingHorizontal: Spacing.base, paddingVertical: Spacing.xs },
});
