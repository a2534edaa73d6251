import { Stack } from 'expo-router';

/** A route with one screen, which draws its own header or stands under that of the stack around it. */
export const PlainStack = () => (
  <Stack>
    <Stack.Screen name="index" options={{ headerShown: false }} />
  </Stack>
);
