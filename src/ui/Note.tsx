import { NavigationContext } from 'expo-router/build/react-navigation/core/NavigationContext';
import AlertCircle from 'lucide-react-native/icons/circle-alert';
import { useContext, useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { create } from 'zustand';
import { Button } from './Button';
import { Card } from './Card';
import { IconWords, Spinner } from './IconWords';
import { usePageEnd } from './pageEnd';
import { Colors, Shadow, Spacing, Tones } from './tokens';
import { useEver } from './useEver';

type NoteProps = { text: string; onRetry?: () => unknown };
/** Each with the screen it belongs to. */
const useNotes = create<readonly (NoteProps & { screen: unknown })[]>()(() => []);

/**
 * What comes and goes beside the rows of a screen, said over its page, so that nothing moves for it: what went wrong, or without
 * `onRetry` what is on its way.
 */
export function Note({ text, onRetry }: NoteProps) {
  const screen = useContext(NavigationContext);
  const retry = useEffectEvent(() => onRetry?.());
  const hasFailed = !!onRetry;
  useEffect(() => {
    const own = { screen, text, onRetry: hasFailed ? () => retry() : undefined };
    useNotes.setState((all) => [...all, own], true);
    return () => useNotes.setState((all) => all.filter((one) => one !== own), true);
  }, [screen, text, hasFailed]);
  return null;
}

/** Lies over the lower edge of a page: one line for all notes of the screen. */
export function PageNotes() {
  const screen = useContext(NavigationContext);
  const notes = useNotes().filter((one) => one.screen === screen);
  const bottom = usePageEnd();
  const failures = notes.filter(({ onRetry }) => onRetry);
  const isLost = failures.length > 0;
  // One after another: a note that grew would move its own button.
  const shown = failures[0] ?? notes[0];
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

/** Of a note with two lines. */
const HEIGHT = 48;

/** What a page leaves free at its end, so that all of it can be scrolled clear of a note. It stays when the note goes, or the end would drop. */
export function useNoteRoom() {
  const screen = useContext(NavigationContext);
  const hasRoom = useEver(useNotes((notes) => notes.some((one) => one.screen === screen)));
  return hasRoom ? HEIGHT + Spacing.base : 0;
}
