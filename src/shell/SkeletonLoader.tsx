/*
 * Draws a block whose opacity swings between 0.4 and 0.8, 900 ms each way, until it unmounts.
 */
import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { inBrowser } from '@/platform/browser';
import { Colors } from '@/ui/tokens';

type SkeletonLoaderProps = { width: number; height: number; borderRadius?: number };

/** A pulsing grey block in place of something that is still loading. */
export function SkeletonLoader({ width, height, borderRadius = 4 }: SkeletonLoaderProps) {
  const [opacity] = useState(() => new Animated.Value(0.4));
  useEffect(() => {
    // Browsers have no native driver. `isInteraction: false` keeps the endless pulse from holding
    // up work that waits for interactions to finish.
    const fadeTo = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: 900, useNativeDriver: !inBrowser, isInteraction: false });
    const pulse = Animated.loop(Animated.sequence([fadeTo(0.8), fadeTo(0.4)]));
    pulse.start();
    return () => pulse.stop();
  }, [opacity]);
  return <Animated.View style={{ width, height, borderRadius, opacity, backgroundColor: Colors.skeleton }} />;
}
