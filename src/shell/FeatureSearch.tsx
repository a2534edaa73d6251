/*
 * Lets the user find an app feature by typing and then open it. `FeatureSearch` draws the button
 * in one of two shapes and holds the flag that opens the window. Inside the window, `SearchScreen`
 * holds the typed text, runs it through `findFeatures` on every render and shows the matches as
 * `Result` cards. The ref to the text field is made in `FeatureSearch`, because the window's
 * `onShow` needs it, and is handed down to the field in `SearchScreen`. Choosing a card first
 * closes the window, then opens the route.
 */
import Search from 'lucide-react-native/icons/search';
import Zap from 'lucide-react-native/icons/zap';
import { useRef, useState } from 'react';
import { type TextInputInstance, View } from 'react-native';
import { openRoute, type Route } from '@/common/openRoute';
import { useBack } from '@/platform/useBack';
import { type Icon, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { Press } from '@/ui/Press';
import { WINDOW_TOP } from '@/ui/pageEnd';
import { useScreenColors } from '@/ui/palette';
import { beginIn, SearchField } from '@/ui/SearchField';
import { contains } from '@/ui/text';
import { Colors, Radius, Spacing, tint } from '@/ui/tokens';
import { Window } from '@/ui/Window';
import { Words } from '@/ui/Words';

/** An entry of `featureCatalog`, or a tile of a home. */
type Feature = { icon: Icon; label: string; route: Route; moduleId?: string | null };

type FeatureSearchProps = {
  /**
   * The route of an item is also its React key in the list of results, so two items with the same
   * route would clash there.
   */
  items: readonly Feature[];
  /** Shows a small round button in place of the search bar. */
  compact?: boolean;
};

/**
 * A label may hold line breaks, which matter only where it is drawn as a tile. Here each one
 * becomes a space: "Leave\nNotes" is searched, shown and read out as "Leave Notes".
 */
const oneLine = (label: string) => label.replaceAll('\n', ' ');

/** The features whose name or module code contains the typed text. Without any text, the first six. */
export function findFeatures<Of extends Feature>(items: readonly Of[], typed: string) {
  // Trimmed, so that a text of spaces alone counts as no text, and a space left behind a word
  // doesn't spoil the match.
  const query = typed.trim();
  if (!query) return items.slice(0, 6);
  // Label and module code are joined to one text, label first, and searched together. `?? ''`
  // keeps a missing code from adding the word "null" or "undefined", which a query could then
  // match.
  return items.filter(({ label, moduleId }) => contains(`${oneLine(label)} ${moduleId ?? ''}`, query));
}

/** A button that opens a search for features. */
export function FeatureSearch({ items, compact = false }: FeatureSearchProps) {
  const { primary } = useScreenColors();
  const [open, setOpen] = useState(false);
  // Empty until the field inside the window is mounted. That is why the field is reached in
  // `onShow` and not in the handler that opens the window.
  const field = useRef<TextInputInstance>(null);
  const label = 'Search app features';
  const wash = tint(primary, '12');
  return (
    <>
      {compact ? (
        <IconButton
          label={label}
          icon={Search}
          size={16}
          color={primary}
          onPress={() => setOpen(true)}
          style={{ minWidth: 30, minHeight: 30, borderRadius: 15, backgroundColor: wash }}
        />
      ) : (
        <Press
          role="button"
          aria-label={label}
          onPress={() => setOpen(true)}
          style={({ pressed }) => ({ opacity: pressed ? 0.7 : 1 })}
        >
          <Line style={bar}>
            <Search size={18} color={Colors.textSecondary} />
            <Words quiet lines={1} style={{ flex: 1 }}>
              Search features...
            </Words>
            <Line style={{ ...badge, backgroundColor: wash }}>
              <Zap size={12} color={primary} fill={primary} />
              <Words size="xs" bold color={primary}>
                Quick
              </Words>
            </Line>
          </Line>
        </Press>
      )}
      <Window
        aria-label={label}
        visible={open}
        animationType="slide"
        onShow={() => beginIn(field)}
        onRequestClose={() => setOpen(false)}
      >
        <SearchScreen items={items} field={field} onClose={() => setOpen(false)} />
      </Window>
    </>
  );
}

type SearchScreenProps = {
  items: readonly Feature[];
  field: React.RefObject<TextInputInstance | null>;
  onClose: () => void;
};

/** The open search. It is a component of its own so that each search begins with an empty field. */
function SearchScreen({ items, field, onClose }: SearchScreenProps) {
  const { primary } = useScreenColors();
  const [typed, setTyped] = useState('');
  useBack(onClose);
  const found = findFeatures(items, typed);
  // Trims as `findFeatures` does, so "Quick access" stands over the first six and a count stands
  // over real matches. One match gives "1 result", none gives "0 results".
  const heading = typed.trim() ? `${found.length} result${found.length === 1 ? '' : 's'}` : 'Quick access';

  // The window's open flag lives in `FeatureSearch`, and opening a route doesn't reset it. Without
  // `onClose` the window could stay open over the new screen.
  function choose(route: Route) {
    onClose();
    openRoute(route);
  }
  return (
    <View style={{ flex: 1, paddingTop: WINDOW_TOP, backgroundColor: Colors.background }}>
      <Line gap="md" style={{ padding: Spacing.base }}>
        <SearchField
          label="Feature search"
          placeholder="Search features"
          value={typed}
          onChange={setTyped}
          field={field}
          style={{ flex: 1 }}
        />
        <Press role="button" hitSlop={12} onPress={onClose}>
          <Words size="md" strong color={primary}>
            Cancel
          </Words>
        </Press>
      </Line>
      <Words heading size="xs" bold quiet capitals style={{ paddingHorizontal: Spacing.base }}>
        {heading}
      </Words>
      <Page gap="sm">
        {found.map((feature) => (
          <Result key={feature.route} feature={feature} color={primary} onPress={() => choose(feature.route)} />
        ))}
        {found.length ? null : <Placeholder icon={Search} title="No features found" text="Try another feature name." />}
      </Page>
    </View>
  );
}

/**
 * `oneLine` is applied to the spoken label as well as to the title, so both read the same.
 */
const Result = ({ feature: { icon, label }, color, onPress }: ResultProps) => (
  <Card aria-label={`Open ${oneLine(label)}`} onPress={onPress} style={{ padding: Spacing.md }}>
    <IconTitle icon={icon} tone={[tint(color, '12'), color]} size={40} title={oneLine(label)} text="Tap to open" />
  </Card>
);
type ResultProps = { feature: Feature; color: string; onPress: () => void };

const bar = {
  minHeight: 48,
  paddingHorizontal: Spacing.md,
  borderWidth: 1,
  borderColor: Colors.border,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;

/**
 * Has no background of its own: that depends on the screen's colours, which come from a hook, so
 * `FeatureSearch` adds it while rendering.
 */
const badge = { gap: 3, paddingHorizontal: Spacing.sm, paddingVertical: 4, borderRadius: Radius.full } as const;
