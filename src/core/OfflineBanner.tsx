/*
 * Shows a pill at the top while the device is offline and moves the screens down to make room for
 * it. Both parts read the same network status and the same measures, so the room appears and goes
 * together with the pill. The wrapper does this by handing its children a larger top inset, and
 * the pill itself is laid over them.
 */
import WifiOff from 'lucide-react-native/icons/wifi-off';
import type { ReactNode } from 'react';
import { StatusBar, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useNetworkStatus } from './refresh';

/**
 * `currentHeight` is null on iOS, where 24 stands in for it. The pill then begins at 30.
 */
const TOP = (StatusBar.currentHeight ?? 24) + 6;
/**
 * The room reserved for the pill, which is not measured. Larger text or padding in the pill needs
 * a larger number here.
 */
const HEIGHT = 24;

/** Screens keep clear of the banner as they do of the status bar. */
export function BelowBanner({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { isOnline } = useNetworkStatus();
  // With a status bar of 24 the pill ends at 54, so an inset of 24 grows to 54, while one of 59
  // already clears it and stays.
  const top = isOnline ? insets.top : Math.max(insets.top, TOP + HEIGHT);
  return <SafeAreaInsetsContext value={{ ...insets, top }}>{children}</SafeAreaInsetsContext>;
}

/** Says over every screen that what it shows may be old. */
export function OfflineBanner() {
  const { isOnline } = useNetworkStatus();
  if (isOnline) return null;
  return (
    <View
      role="status"
      aria-live="polite"
      style={{
        position: 'absolute',
        top: TOP,
        left: 0,
        right: 0,
        alignItems: 'center',
        zIndex: 999,
        pointerEvents: 'none',
      }}
    >
      <View
        style={{
          ...Shadow.md,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.xs,
          paddingHorizontal: Spacing.md,
          paddingVertical: Spacing.xs,
          borderRadius: Radius.full,
          backgroundColor: Colors.textPrimary,
        }}
      >
        <WifiOff size={14} strokeWidth={2} color={Colors.textOnPrimary} />
        <Words size="xs" strong color={Colors.textOnPrimary}>
          Offline — showing saved data
        </Words>
      </View>
    </View>
  );
}
