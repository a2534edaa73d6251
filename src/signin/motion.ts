import { Animated } from 'react-native';
import { inBrowser } from '@/platform/kind';

/** Phones move things without the app's own thread; browsers have nothing of the kind. */
export const native = { useNativeDriver: !inBrowser };

export const move = (value: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(value, { toValue, duration, ...native });
