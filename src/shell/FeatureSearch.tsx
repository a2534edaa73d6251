import Search from 'lucide-react-native/icons/search';
import Zap from 'lucide-react-native/icons/zap';
import { useRef, useState } from 'react';
import { Modal, Pressable, ScrollView, Text, type TextInputInstance, View } from 'react-native';
import { initialWindowMetrics, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBack } from '@/platform/useBack';
import { type Icon, IconButton } from '@/ui/Button';
import { SearchField } from '@/ui/SearchField';
import { Colors, FontSize, FontWeight, Radius, Spacing, tint } from '@/ui/tokens';
import { openRoute } from './openRoute';

/** An entry of a role's catalogue or a tile of its home. */
type Feature = { icon: Icon; label: string; route: string; moduleId?: string | null };

type FeatureSearchProps = {
  items: readonly Feature[];
  /** "#RRGGBB". */
  accentColor?: string;
  /** A small round button instead of the whole bar. */
  compact?: boolean;
};

const oneLine = (label: string) => label.replaceAll('\n', ' ');

/** The features whose name or code holds what was typed; the first six while nothing was. */
export function findFeatures<Of extends Feature>(items: readonly Of[], typed: string) {
  const query = typed.trim().toLowerCase();
  if (!query) return items.slice(0, 6);
  return items.filter(({ label, moduleId }) => `${oneLine(label)} ${moduleId ?? ''}`.toLowerCase().includes(query));
}

/** A button that opens a search through the features. */
export function FeatureSearch({ items, accentColor = Colors.primary, compact = false }: FeatureSearchProps) {
  const [open, setOpen] = useState(false);
  const field = useRef<TextInputInstance>(null);
  const label = 'Search app features';
  const wash = tint(accentColor, '12');
  return (
    <>
      {compact ? (
        <IconButton
          label={label}
          icon={Search}
          size={16}
          color={accentColor}
          onPress={() => setOpen(true)}
          style={{ minWidth: 30, minHeight: 30, borderRadius: 15, backgroundColor: wash }}
        />
      ) : (
        <Pressable
          role="button"
          aria-label={label}
          onPress={() => setOpen(true)}
          style={({ pressed }) => ({ ...bar, opacity: pressed ? 0.7 : 1 })}
        >
          <Search size={18} color={Colors.textSecondary} />
          <Text numberOfLines={1} style={{ flex: 1, fontSize: FontSize.base, color: Colors.textSecondary }}>
            Search features...
          </Text>
          <View style={{ ...badge, backgroundColor: wash }}>
            <Zap size={12} color={accentColor} fill={accentColor} />
            <Text style={{ fontSize: FontSize.xs, fontWeight: FontWeight.bold, color: accentColor }}>Quick</Text>
          </View>
        </Pressable>
      )}
      <Modal
        visible={open}
        animationType="slide"
        onShow={() => field.current?.focus()}
        onRequestClose={() => setOpen(false)}
      >
        <SearchScreen items={items} accentColor={accentColor} field={field} onClose={() => setOpen(false)} />
      </Modal>
    </>
  );
}

type SearchScreenProps = {
  items: readonly Feature[];
  accentColor: string;
  field: React.RefObject<TextInputInstance | null>;
  onClose: () => void;
};

/** Gone with the window around it, so that each search starts anew. */
function SearchScreen({ items, accentColor, field, onClose }: SearchScreenProps) {
  const [typed, setTyped] = useState('');
  useBack(onClose);
  const { bottom } = useSafeAreaInsets();
  // The window has the whole screen, wherever its button stands.
  const top = initialWindowMetrics?.insets.top ?? 0;
  const found = findFeatures(items, typed);
  const heading = typed.trim() ? `${found.length} result${found.length === 1 ? '' : 's'}` : 'Quick access';

  function choose(route: string) {
    onClose();
    openRoute(route);
  }
  return (
    <View style={{ flex: 1, paddingTop: top, backgroundColor: Colors.background }}>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md, padding: Spacing.base }}>
        <SearchField
          label="Feature search"
          placeholder="Search features"
          value={typed}
          onChange={setTyped}
          color={accentColor}
          field={field}
          style={{ flex: 1 }}
        />
        <Pressable role="button" hitSlop={12} onPress={onClose}>
          <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: accentColor }}>Cancel</Text>
        </Pressable>
      </View>
      <Text role="heading" style={headingText}>
        {heading}
      </Text>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ gap: Spacing.sm, padding: Spacing.base, paddingBottom: bottom + Spacing.xl }}
      >
        {found.map((feature) => (
          <Result key={feature.route} feature={feature} color={accentColor} onPress={() => choose(feature.route)} />
        ))}
        {found.length ? null : (
          <View style={{ alignItems: 'center', gap: Spacing.xs, paddingTop: Spacing['3xl'] }}>
            <Search size={44} color={Colors.textDisabled} />
            <Text style={{ marginTop: Spacing.sm, ...nameText }}>No features found</Text>
            <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>Try another feature name.</Text>
          </View>
        )}
      </ScrollView>
    </View>
  );
}

function Result({ feature, color, onPress }: { feature: Feature; color: string; onPress: () => void }) {
  const { icon: Picture, label } = feature;
  return (
    <Pressable
      role="button"
      aria-label={`Open ${oneLine(label)}`}
      onPress={onPress}
      style={({ pressed }) => ({ ...row, opacity: pressed ? 0.7 : 1 })}
    >
      <View style={{ padding: 10, borderRadius: Radius.md, backgroundColor: tint(color, '12') }}>
        <Picture size={20} color={color} />
      </View>
      <View style={{ flex: 1 }}>
        <Text style={nameText}>{oneLine(label)}</Text>
        <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>Tap to open</Text>
      </View>
    </Pressable>
  );
}

const bar = {
  minHeight: 48,
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.sm,
  paddingHorizontal: Spacing.md,
  borderWidth: 1,
  borderColor: Colors.border,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;

const badge = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 3,
  paddingHorizontal: Spacing.sm,
  paddingVertical: 4,
  borderRadius: Radius.full,
} as const;

const row = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.md,
  padding: Spacing.md,
  borderRadius: Radius.lg,
  backgroundColor: Colors.surface,
} as const;

const nameText = { fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text } as const;

const headingText = {
  paddingHorizontal: Spacing.base,
  fontSize: FontSize.xs,
  fontWeight: FontWeight.bold,
  letterSpacing: 0.8,
  textTransform: 'uppercase',
  color: Colors.textSecondary,
} as const;
