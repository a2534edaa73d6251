import WifiOff from 'lucide-react-native/icons/wifi-off';
import { StatusBar, View } from 'react-native';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useNetworkStatus } from './refresh';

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
        top: (StatusBar.currentHeight ?? 24) + 6,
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
