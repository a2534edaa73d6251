import { Stack } from 'expo-router';
import { Colors } from './tokens';

/** A stack without headers, for screens that draw their own, or stand below that of the stack around this one. */
export const PlainStack = () => (
  <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.background } }} />
);
