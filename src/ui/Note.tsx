import AlertCircle from 'lucide-react-native/icons/circle-alert';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { createContext, useContext, useEffect, useEffectEvent } from 'react';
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
/** Each with the place it belongs to. */
const useNotes = create<readonly (NoteProps & { place: unknown })[]>()(() => []);

/** A sheet is a place of its own: what goes wrong in it is not told on the page behind. */
export const SheetPlace = createContext<unknown>(undefined);
function usePlace() {
  const screen = useContext(NavigationContext);
  return useContext(SheetPlace) ?? screen;
}

/** Whether there is no line, so that what stands on the pages may be old. */
export const Offline = createContext(false);
/** Sheets leave it to the page behind. */
function useOffline() {
  const isOffline = useContext(Offline);
  return useContext(SheetPlace) === undefined && isOffline;
}

/**
 * What comes and goes beside the rows of a screen, said over its page, so that nothing moves for it: what went wrong, or without
 * `onRetry` what is on its way.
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

/** Lies over the lower edge of a page, `bottom` above its end: one line for all notes of the place. */
export function PageNotes({ bottom }: { bottom: number }) {
  const place = usePlace();
  const notes = useNotes().filter((one) => one.place === place);
  const failures = notes.filter(({ onRetry }) => onRetry);
  const isLost = failures.length > 0;
  // One after another: a note that grew would move its own button.
  const shown = failures[0] ?? notes[0];
  // Without a line there is nothing to try again, and everything is loaded anew when it is back.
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
            onPress={() => Promise.all(failures.map(({ onRetry }) => onRetry?.()))}
            style={{ marginRight: -Spacing.base }}
          />
        ) : null}
      </Card>
    </View>
  );
}

/** The rows end above it: it floats where nothing is read or pressed, and moves nothing when it comes. */
function OfflineLine({ bottom }: { bottom: number }) {
  // Beside the assistant's button, not above it.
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
      <View role="status" aria-live="polite">
        <DarkPill icon={WifiOff} text="Offline — showing saved data" />
      </View>
    </View>
  );
}

/** Of a note with two lines. */
const HEIGHT = 48;
export const NOTE_ROOM = HEIGHT + Spacing.base;

/** What a page leaves free at its end, so that all of it can be scrolled clear of a note. It stays when the note goes, or the end would drop. */
export function useNoteRoom() {
  const place = usePlace();
  const isOffline = useOffline();
  const hasRoom = useEver(useNotes((notes) => notes.some((one) => one.place === place)) || isOffline);
  return hasRoom ? NOTE_ROOM : 0;
}
