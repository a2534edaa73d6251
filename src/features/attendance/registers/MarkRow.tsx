import type { ReactNode } from 'react';
import { Pressable } from 'react-native';
import { announce } from '@/platform/announce';
import { Radius, Spacing } from '@/ui/tokens';

type MarkRowProps = {
  name: string;
  /** The mark in words. */
  label: string;
  edge: string;
  ground: string;
  /** Gives the student another mark, and says which. */
  onTap: () => string;
  children: ReactNode;
};

/** A student whose mark a tap changes. */
export const MarkRow = ({ name, label, edge, ground, onTap, children }: MarkRowProps) => (
  <Pressable
    role="button"
    aria-label={`${name}, ${label}`}
    onPress={() => announce(onTap())}
    style={{
      minHeight: 56,
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.md,
      marginBottom: 6,
      paddingHorizontal: Spacing.md,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: edge,
      borderRadius: Radius.md,
      backgroundColor: ground,
    }}
  >
    {children}
  </Pressable>
);
