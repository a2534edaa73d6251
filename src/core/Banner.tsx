import { useSegments } from 'expo-router';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import type { ReactNode } from 'react';
import { StatusBar, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { DARK_PILL, DarkPill } from '@/ui/DarkPill';
import { OfflinePill, useOfflineUntold } from '@/ui/Note';
import { OVER_TABS } from '@/ui/pageEnd';
import { Spacing } from '@/ui/tokens';
import { useActiveYears } from './years';

const TOP = (StatusBar.currentHeight ?? 24) + 6;

/** The banner's lines: one for each year that the person has chosen and that is not the school's current one. */
function useYearLines() {
  const { otherAcademicYear, otherFiscalYear } = useActiveYears();
  const academic = otherAcademicYear?.academicYear;
  const fiscal = otherFiscalYear?.fiscalYear;
  return [
    ...(academic ? [`Academic year ${academic} — not the current one`] : []),
    ...(fiscal ? [`Fiscal year ${fiscal} — not the current one`] : []),
  ];
}

/** Counts the banner as a part of the status bar, so that the screens begin below it. */
export function BelowBanner({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { length } = useYearLines();
  const top = length ? Math.max(insets.top, TOP + length * DARK_PILL) : insets.top;
  return <SafeAreaInsetsContext value={{ ...insets, top }}>{children}</SafeAreaInsetsContext>;
}

/** Reminds people on every screen that they have chosen a year other than the current one. All that they see and save belongs to it. */
export function Banner() {
  const lines = useYearLines();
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
      {lines.map((text) => (
        <DarkPill key={text} icon={CalendarClock} text={text} />
      ))}
    </View>
  );
}

/** Tells on screens without a `Page`, such as the login, that the device is offline. A page does so itself, below its rows. */
export function OfflineBanner() {
  const route: string[] = useSegments();
  const insets = useSafeAreaInsets();
  if (!useOfflineUntold(route.join('/'))) return null;
  const hasTabs = /tabs\)$/i.test(route[0] ?? '');
  const bottom = insets.bottom + (hasTabs ? OVER_TABS - DARK_PILL : Spacing.xs);
  return (
    <View style={{ position: 'absolute', bottom, left: Spacing.base, pointerEvents: 'none' }}>
      <OfflinePill />
    </View>
  );
}
