import { Link, Stack } from 'expo-router';
import { Text, View } from 'react-native';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';

export function NotFoundScreen() {
  return (
    <>
      <Stack.Screen options={{ title: 'Oops!' }} />
      <View
        style={{
          flex: 1,
          alignItems: 'center',
          justifyContent: 'center',
          padding: Spacing.lg,
          backgroundColor: Colors.background,
        }}
      >
        <Text role="heading" style={{ fontSize: FontSize.xl, fontWeight: FontWeight.semibold, color: Colors.text }}>
          This screen doesn't exist.
        </Text>
        <Link
          href="/(splash)"
          style={{ marginTop: 15, paddingVertical: 15, fontSize: FontSize.base, color: Colors.primary }}
        >
          <Text>Go to home screen!</Text>
        </Link>
      </View>
    </>
  );
}
