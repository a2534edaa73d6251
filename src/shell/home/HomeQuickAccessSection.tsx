import { Pressable, Text, useWindowDimensions, View } from 'react-native';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { FeatureSearch } from '../FeatureSearch';
import { openRoute } from '../openRoute';
import { HomeViewSwitcher } from './HomeViewSwitcher';
import type { HomeTile } from './homeTile';
import { card, Section, ToneIcon } from './sections';
import { groupHomeItemsByCategory, type HomeViewMode } from './viewMode';

type HomeQuickAccessSectionProps = {
  tiles: readonly HomeTile[];
  accent: string;
  /** Without a mode there is the plain grid alone. */
  mode?: HomeViewMode;
  onMode?: (mode: HomeViewMode) => void;
};

export const HomeQuickAccessSection = ({ tiles, accent, mode, onMode }: HomeQuickAccessSectionProps) => (
  <Section
    title="Quick Access"
    right={mode && onMode ? <HomeViewSwitcher value={mode} onChange={onMode} accentColor={accent} /> : null}
  >
    <FeatureSearch items={tiles} accentColor={accent} />
    {mode === 'category' ? (
      groupHomeItemsByCategory(tiles).map(({ key, label, items }) => (
        <View key={key} style={{ gap: Spacing.sm }}>
          <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
            <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: accent }} />
            <Text role="heading" style={groupText}>
              {label}
            </Text>
            <Text aria-label={`${items.length} features`} style={{ ...groupText, ...countPill }}>
              {items.length}
            </Text>
          </View>
          <TileGrid tiles={items} />
        </View>
      ))
    ) : (
      <TileGrid tiles={tiles} />
    )}
  </Section>
);

const groupText = {
  fontSize: FontSize.sm,
  fontWeight: FontWeight.bold,
  letterSpacing: 0.5,
  textTransform: 'uppercase',
  color: Colors.text,
} as const;

const countPill = {
  paddingHorizontal: Spacing.sm,
  borderRadius: Radius.full,
  overflow: 'hidden',
  backgroundColor: Colors.border,
} as const;

/** Four to a row, or three where the phone's texts are large. */
export function TileGrid({ tiles }: { tiles: readonly HomeTile[] }) {
  const width = useWindowDimensions().fontScale > 1.15 ? '33.3%' : '25%';
  return (
    <View style={{ ...card, flexDirection: 'row', flexWrap: 'wrap', padding: Spacing.xs }}>
      {tiles.map((tile) => (
        <Tile key={tile.route} tile={tile} width={width} />
      ))}
    </View>
  );
}

function Tile({ tile: { icon, label, route, tone }, width }: { tile: HomeTile; width: '25%' | '33.3%' }) {
  return (
    <Pressable
      role="button"
      aria-label={label.replace('\n', ' ')}
      onPress={() => openRoute(route)}
      style={({ pressed }) => ({
        width,
        alignItems: 'center',
        gap: 6,
        paddingVertical: Spacing.md,
        paddingHorizontal: 2,
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <ToneIcon icon={icon} tone={tone} />
      <Text
        numberOfLines={2}
        style={{ fontSize: FontSize.xs, fontWeight: FontWeight.medium, textAlign: 'center', color: Colors.text }}
      >
        {label}
      </Text>
    </Pressable>
  );
}
