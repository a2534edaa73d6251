import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { card } from './HomePage';

export const StatRow = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: Spacing.sm }}>{children}</View>
);

type HomeStatCardProps = {
  label: string;
  value: string;
  /** Under the value: a text, or something to do about it. */
  sub: string | { label: string; onPress: () => unknown };
  border: string;
  /** For words, which need more room than figures. */
  small?: boolean;
  color?: string;
};

export const HomeStatCard = ({ label, value, sub, border, small, color = Colors.text }: HomeStatCardProps) => (
  <View style={{ ...card, flex: 1, gap: 2, padding: Spacing.md, borderLeftWidth: 3, borderLeftColor: border }}>
    <Text
      numberOfLines={1}
      style={{
        fontSize: FontSize.xs,
        fontWeight: FontWeight.semibold,
        textTransform: 'uppercase',
        color: Colors.textSecondary,
      }}
    >
      {label}
    </Text>
    <Text
      numberOfLines={1}
      style={{ fontSize: small ? FontSize.md : FontSize['2xl'], fontWeight: FontWeight.extraBold, color }}
    >
      {value}
    </Text>
    {typeof sub === 'string' ? (
      <Text numberOfLines={2} style={{ fontSize: FontSize.xs, color: Colors.textSecondary }}>
        {sub}
      </Text>
    ) : (
      <Pressable role="button" aria-label={`${sub.label}: ${label}`} hitSlop={12} onPress={() => sub.onPress()}>
        <Text style={{ fontSize: FontSize.xs, fontWeight: FontWeight.bold, color: border }}>{sub.label}</Text>
      </Pressable>
    )}
  </View>
);
