import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { inBrowser } from '@/platform/browser';
import { Colors, Radius, Shadow, Spacing } from './tokens';

/** How far each dot has grown at the beginning, in the middle and at the end of a swing. */
const SWINGS = [
  [0, 1, 0],
  [0, 0, 1],
  [1, 0, 0],
] as const;

/** Fills a screen that shows a single record while that is loading. */
export function LoadingSpinner() {
  const [swing] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const to = (toValue: number) =>
      Animated.timing(swing, { toValue, duration: 600, useNativeDriver: !inBrowser, isInteraction: false });
    const loop = Animated.loop(Animated.sequence([to(1), to(0)]));
    loop.start();
    return () => loop.stop();
  }, [swing]);
  const along = (points: readonly number[], least: number) =>
    swing.interpolate({ inputRange: [0, 0.5, 1], outputRange: points.map((point) => least + point * (1 - least)) });
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.background }}>
      <View role="progressbar" aria-label="Loading" style={card}>
        {SWINGS.map((points, at) => (
          <Animated.View
            key={at}
            style={{ ...dot, opacity: along(points, 0.4), transform: [{ scale: along(points, 0.6) }] }}
          />
        ))}
      </View>
    </View>
  );
}

const card = {
  ...Shadow.md,
  flexDirection: 'row',
  gap: 10,
  padding: 28,
  borderRadius: Radius.xl,
  backgroundColor: Colors.surface,
} as const;
const dot = { width: Spacing.md, height: Spacing.md, borderRadius: 6, backgroundColor: Colors.primary };
