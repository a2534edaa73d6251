import type { ReactNode } from 'react';
import { announce } from '@/platform/announce';
import { heardAs } from '@/platform/heard';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Radius, Spacing } from '@/ui/tokens';

type MarkRowProps = {
  name: string;
  /** The mark in words, such as "Absent". */
  label: string;
  /** Screen readers say this after the name and the mark, to tell people of the same name apart. */
  roll: string;
  edge: string;
  ground: string;
  /** Gives the person the next mark, and returns its label for screen readers. */
  onTap: () => string;
  children: ReactNode;
};

/** A person's row in a register. A tap changes the mark. */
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
