import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors, Shadow, Spacing } from './tokens';

/** A bar below a register or a grid, with its "Save" button. The bar doesn't scroll away. */
export const FootBar = ({ children }: { children: ReactNode }) => (
  <View
    style={{
      ...Shadow.md,
      gap: Spacing.sm,
      padding: Spacing.md,
      paddingBottom: Math.max(useSafeAreaInsets().bottom, Spacing.md),
      backgroundColor: Colors.surface,
    }}
  >
    {children}
  </View>
);
