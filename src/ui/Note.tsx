import AlertCircle from 'lucide-react-native/icons/circle-alert';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { createContext, useContext, useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';
import { NavigationContext } from '@/platform/router';
import { Button } from './Button';
import { Card } from './Card';
import { DarkPill } from './DarkPill';
import { IconWords, Spinner } from './IconWords';
import { OVER_TABS } from './pageEnd';
import { usePalette } from './palette';
import { Colors, Shadow, Spacing, Tones } from './tokens';
import { useEver } from './useEver';

type NoteProps = { text: string; onRetry?: () => unknown };
/** All notes of all pages. `place` is the screen or the sheet that a note belongs to. */
const useNotes = create<readonly (NoteProps & { place: unknown })[]>()(() => []);

/** Identifies the sheet around a component, so that a failure in a sheet is shown there and not on the page behind. */
export const SheetPlace = createContext<unknown>(undefined);
function usePlace() {
  const screen = useContext(NavigationContext);
  return useContext(SheetPlace) ?? screen;
}

/** Whether the device is offline, so that pages may show old data. */
export const Offline = createContext(false);
/** Always false in a sheet, since the page behind it tells already that the device is offline. */
function useOffline() {
  const isOffline = useContext(Offline);
  return useContext(SheetPlace) === undefined && isOffline;
}

/**
 * Shows a text over the lower end of its page or sheet, where it moves no row. With `onRetry` it tells of a failure and has a button "Try
 * Again", without it something is loading.
 */
export function Note({ text, onRetry }: NoteProps) {
  const place = usePlace();
  const retry = useEffectEvent(() => onRetry?.());
  const hasFailed = !!onRetry;
  useEffect(() => {
    const own = { place, text, onRetry: hasFailed ? () => retry() : undefined };
    useNotes.setState((all) => [...all, own], true);
    return () => useNotes.setState((all) => all.filter((one) => one !== own), true);
  }, [place, text, hasFailed]);
  return null;
}

/** Draws one note of its page or sheet, `bottom` points above the lower edge. The button "Try Again" repeats everything that failed. */
export function PageNotes({ bottom }: { bottom: number }) {
  useTellsOffline();
  const place = usePlace();
  const notes = useNotes().filter((one) => one.place === place);
  const failures = notes.filter(({ onRetry }) => onRetry);
  const isLost = failures.length > 0;
  // One note is shown at a time. All texts together would make it grow, and the button would move away from the finger.
  const shown = failures[0] ?? notes[0];
  // Offline, another try would fail too, and everything is loaded again anyway when the connection is back.
  if (useOffline()) return <OfflineLine bottom={bottom} />;
  if (!shown) return null;
  return (
    <View style={{ position: 'absolute', bottom, left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' }}>
      <Card
        style={{
          ...Shadow.lg,
          minHeight: HEIGHT,
          flexDirection: 'row',
          alignItems: 'center',
          marginHorizontal: Spacing.base,
          paddingVertical: 0,
        }}
      >
        <IconWords
          icon={isLost ? AlertCircle : Spinner}
          role={isLost ? 'alert' : 'status'}
          aria-live="polite"
          size="sm"
          color={isLost ? Tones.red.icon : Colors.textSecondary}
        >
          {shown.text}
        </IconWords>
        {isLost ? (
          <Button
            look="plain"
            label="Try Again"
            color={Colors.primary}
            onPress={() => Promise.all(failures.map(({ onRetry }) => onRetry?.()))}
            style={{ marginRight: -Spacing.base }}
          />
        ) : null}
      </Card>
    </View>
  );
}

type Page = { isInFront: () => boolean };
/** All pages that tell by themselves that the device is offline. */
const usePages = create<readonly Page[]>()(() => []);
/** Adds a page to them before it is drawn, so that its line never stands there twice. */
function useTellsOffline() {
  const screen = useContext(NavigationContext);
  const isSheet = useContext(SheetPlace) !== undefined;
  useLayoutEffect(() => {
    if (isSheet) return;
    const own = { isInFront: () => screen?.isFocused() !== false };
    usePages.setState((all) => [...all, own], true);
    return () => usePages.setState((all) => all.filter((one) => one !== own), true);
  }, [screen, isSheet]);
}
/** It doesn't read the route. But the React Compiler calls it again only if an argument has changed, and the route does on each other screen. */
const areSilent = (pages: readonly Page[], _route: string) => !pages.some((page) => page.isInFront());

/** Whether the device is offline and the screen in front, whose route is given, has no page that tells so. The login has none. */
export function useOfflineUntold(route: string) {
  const pages = usePages();
  return useContext(Offline) && areSilent(pages, route);
}

export const OfflinePill = () => (
  <View role="status" aria-live="polite">
    <DarkPill icon={WifiOff} text="Offline — showing saved data" />
  </View>
);

/** Tells at the lower edge that the device is offline. It covers no row, since the rows end above it (`useNoteRoom`). */
function OfflineLine({ bottom }: { bottom: number }) {
  // On pages with the assistant's floating button this line stands beside the button, not above it.
  const height = Math.min(bottom, OVER_TABS + useSafeAreaInsets().bottom) + Spacing.md;
  return (
    <View
      style={{
        position: 'absolute',
        bottom: 0,
        left: 0,
        right: 0,
        height,
        alignItems: 'flex-start',
        paddingTop: 2,
        paddingHorizontal: Spacing.base,
        backgroundColor: usePalette().background,
      }}
    >
      <OfflinePill />
    </View>
  );
}

/** How high a note with two lines of text is. */
const HEIGHT = 48;
export const NOTE_ROOM = HEIGHT + Spacing.base;

/** The free space at a page's end, so that its last row can be scrolled clear of a note. It stays when the note goes, or rows would move. */
export function useNoteRoom() {
  const place = usePlace();
  const isOffline = useOffline();
  const hasRoom = useEver(useNotes((notes) => notes.some((one) => one.place === place)) || isOffline);
  return hasRoom ? NOTE_ROOM : 0;
}
