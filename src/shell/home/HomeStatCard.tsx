import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { card, Edge, smallCapitals } from './sections';

export const StatRow = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: Spacing.sm }}>{children}</View>
);

type HomeStatCardProps = {
  label: string;
  value: string;
  /** Under the value: a text, or something to press. */
  sub: ReactNode;
  border: string;
  /** For words, which need more room than figures. */
  small?: boolean;
  color?: string;
};

export const HomeStatCard = ({ label, value, sub, border, small, color = Colors.text }: HomeStatCardProps) => (
  <View
    // Read out as one, unless there is something to press in it.
    {...(typeof sub === 'string' && { accessible: true, 'aria-label': `${label}: ${value}, ${sub}` })}
    style={{ ...card, flex: 1, gap: 2, padding: Spacing.md }}
  >
    <Edge color={border} />
    <Text numberOfLines={1} style={smallCapitals}>
      {label}
    </Text>
    <Text
      numberOfLines={1}
      style={{
        fontSize: small ? FontSize.md : FontSize['2xl'],
        lineHeight: 30,
        fontWeight: FontWeight.extraBold,
        color,
      }}
    >
      {value}
    </Text>
    {typeof sub === 'string' ? (
      <Text numberOfLines={2} style={{ fontSize: FontSize.xs, color: Colors.textSecondary }}>
        {sub}
      </Text>
    ) : (
      sub
    )}
  </View>
);
