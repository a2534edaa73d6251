import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import type { ViewStyle } from 'react-native';
import { Spacing } from '@/ui/tokens';

export type Gradient = readonly [string, string, ...string[]];

/** A gradient in the role's colours. It gets darker towards the bottom, so that white text can be read on light colours too. */
export const RoleGradient = ({ colors, style, children }: RoleGradientProps) => (
  <LinearGradient
    colors={colors}
    start={{ x: 0, y: 0 }}
    end={{ x: 1, y: 1 }}
    style={{ padding: Spacing.lg, overflow: 'hidden', ...style }}
  >
    <LinearGradient
      colors={['rgba(2, 6, 23, 0)', 'rgba(2, 6, 23, 0.42)']}
      locations={[0, 0.35]}
      style={{ position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 }}
    />
    {children}
  </LinearGradient>
);
type RoleGradientProps = { colors: Gradient; style: ViewStyle; children: ReactNode };
