import { Stack } from 'expo-router';
import { Colors } from './tokens';

/** A stack without headers, for screens that draw their own or have one from an outer stack. */
export const PlainStack = () => (
  <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.background } }} />
);
