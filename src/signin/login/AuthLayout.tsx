/*
 * Stacks login and register without headers; a new page slides in from the right.
 */
import { Stack } from 'expo-router';

export const AuthLayout = () => (
  <Stack screenOptions={{ headerShown: false, animation: 'slide_from_right' }}>
    <Stack.Screen name="login" />
    <Stack.Screen name="register" />
  </Stack>
);
