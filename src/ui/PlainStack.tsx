import { Stack } from 'expo-router';
import { Colors } from './tokens';

/** Screens that draw their own header or stand under that of the stack around them. */
export const PlainStack = () => (
  <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: Colors.background } }} />
);
