import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors } from './tokens';

/** Keeps a screen without a header clear of the phone's status bar. */
export const BelowStatusBar = ({ children }: { children: ReactNode }) => (
  <View style={{ flex: 1, paddingTop: useSafeAreaInsets().top, backgroundColor: Colors.background }}>{children}</View>
);
