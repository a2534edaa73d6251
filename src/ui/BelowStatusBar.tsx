import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors } from './tokens';

/** A screen without a header. */
export const BelowStatusBar = ({ children }: { children: ReactNode }) => (
  <View style={{ flex: 1, paddingTop: useSafeAreaInsets().top, backgroundColor: Colors.background }}>{children}</View>
);
