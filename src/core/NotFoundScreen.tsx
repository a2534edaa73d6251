/*
 * Stands where an address leads to no screen, and offers a link to the splash route. Mounting it
 * also uses up the remembered link.
 */
import { Link } from 'expo-router';
import { useEffect } from 'react';
import { View } from 'react-native';
import { takeLink } from '@/platform/address';
import { usePageTitle } from '@/platform/usePageTitle';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

export function NotFoundScreen() {
  usePageTitle('Oops!');
  // Forget the link that has led here, or the next sign-in would open this page again.
  useEffect(() => {
    // The braces keep the result from being returned, since React would take it for a cleanup
    // function. The empty list runs this once for each mount.
    takeLink();
  }, []);
  return (
    <View
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        padding: Spacing.lg,
        backgroundColor: Colors.background,
      }}
    >
      <Words heading size="xl" strong>
        This screen doesn't exist.
      </Words>
      <Link href="/(splash)" style={{ marginTop: 15, paddingVertical: 15 }}>
        <Words color={Colors.primary}>Go to home screen!</Words>
      </Link>
    </View>
  );
}
