import { Animated } from 'react-native';
import { inBrowser } from '@/platform/browser';

/** Lets phones run an animation outside of the app's own thread, so that it goes on smoothly. Browsers can't do that. */
export const native = { useNativeDriver: !inBrowser };

export const move = (value: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(value, { toValue, duration, ...native });
