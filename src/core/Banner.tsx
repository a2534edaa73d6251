import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import type { ReactNode } from 'react';
import { StatusBar, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useNetworkStatus } from './refresh';
import { useActiveYears } from './years';

const TOP = (StatusBar.currentHeight ?? 24) + 6;
const HEIGHT = 24;

/** Whoever has chosen another year has to know, whatever they look at. */
function useYearLines() {
  const { otherAcademicYear, otherFiscalYear } = useActiveYears();
  const academic = otherAcademicYear?.academicYear;
  const fiscal = otherFiscalYear?.fiscalYear;
  return [
    ...(academic ? [{ Icon: CalendarClock, text: `Academic year ${academic} — not the current one` }] : []),
    ...(fiscal ? [{ Icon: CalendarClock, text: `Fiscal year ${fiscal} — not the current one` }] : []),
  ];
}

/** Screens keep clear of the years as they do of the status bar. A connection comes and goes, and moves nothing. */
export function BelowBanner({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { length } = useYearLines();
  const top = length ? Math.max(insets.top, TOP + length * HEIGHT) : insets.top;
  return <SafeAreaInsetsContext value={{ ...insets, top }}>{children}</SafeAreaInsetsContext>;
}

/** Says over every screen that what it shows may be old, or belongs to another year, and with it what is saved. */
export function Banner() {
  const years = useYearLines();
  const { isOnline } = useNetworkStatus();
  const lines = isOnline ? years : [...years, { Icon: WifiOff, text: 'Offline — showing saved data' }];
  if (!lines.length) return null;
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
      {lines.map(({ Icon, text }) => (
        <View
          key={text}
          style={{
            ...Shadow.md,
            flexDirection: 'row',
            alignItems: 'center',
            gap: Spacing.xs,
            minHeight: HEIGHT,
            paddingHorizontal: Spacing.md,
            borderRadius: Radius.full,
            backgroundColor: Colors.textPrimary,
          }}
        >
          <Icon size={14} strokeWidth={2} color={Colors.textOnPrimary} />
          <Words size="xs" strong color={Colors.textOnPrimary}>
            {text}
          </Words>
        </View>
      ))}
    </View>
  );
}
