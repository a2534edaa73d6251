import type { ReactNode } from 'react';
import { ScrollView } from '@/ui/scrolling';
import { Spacing } from '@/ui/tokens';

/** The row with the library's numbers, above its tabs. */
export const CounterStrip = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={{ flexGrow: 0 }}
    contentContainerStyle={{ gap: Spacing.sm, paddingHorizontal: Spacing.base, paddingVertical: Spacing.sm }}
  >
    {children}
  </ScrollView>
);
