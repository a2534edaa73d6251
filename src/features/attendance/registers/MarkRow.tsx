import type { ReactNode } from 'react';
import { announce } from '@/platform/announce';
import { heardAs } from '@/platform/heard';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Radius, Spacing } from '@/ui/tokens';

type MarkRowProps = {
  name: string;
  /** The mark in words. */
  label: string;
  /** Tells namesakes apart for those who hear the row. */
  roll: string;
  edge: string;
  ground: string;
  /** Gives the student another mark, and says which. */
  onTap: () => string;
  children: ReactNode;
};

/** A student whose mark a tap changes. */
export const MarkRow = ({ name, label, roll, edge, ground, onTap, children }: MarkRowProps) => (
  <Press
    role="button"
    {...heardAs(`${name}, ${label}`, roll)}
    onPress={() => announce(onTap())}
    style={{
      minHeight: 56,
      justifyContent: 'center',
      paddingHorizontal: Spacing.md,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: edge,
      borderRadius: Radius.md,
      backgroundColor: ground,
    }}
  >
    <Line gap="md">{children}</Line>
  </Press>
);
