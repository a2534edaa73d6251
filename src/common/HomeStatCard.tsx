import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Card, Edge } from '@/ui/Card';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

export const StatRow = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: Spacing.sm }}>{children}</View>
);

type HomeStatCardProps = {
  label: string;
  value: string;
  /** Shown below the value: a text, or something to press. */
  sub: ReactNode;
  border: string;
  /** Writes the value smaller, for words, which need more room than figures. */
  small?: boolean;
  /** Keeps room for two lines below the value, so that the card doesn't grow when an answer changes the text. */
  roomy?: boolean;
  color?: string;
};

export const HomeStatCard = ({ label, value, sub, border, small, roomy, color }: HomeStatCardProps) => (
  <Card
    // Screen readers read the card as one text, unless `sub` is something to press.
    {...(typeof sub === 'string' && { accessible: true, 'aria-label': `${label}: ${value}, ${sub}` })}
    style={{ flex: 1, gap: 2, padding: Spacing.md }}
  >
    <Edge color={border} />
    <Words size="xs" strong quiet capitals lines={1}>
      {label}
    </Words>
    <Words size={small ? 'md' : '2xl'} bold lines={1} color={color} style={{ lineHeight: 30 }}>
      {value}
    </Words>
    {typeof sub === 'string' ? (
      <Words size="xs" quiet lines={2} style={{ lineHeight: 15, minHeight: roomy ? 30 : undefined }}>
        {sub}
      </Words>
    ) : (
      sub
    )}
  </Card>
);
