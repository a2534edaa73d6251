import type { ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { openRoute } from '@/common/openRoute';
import { useInTime } from '@/core/clock';
import { useSchoolServices } from '@/core/schoolFeatures';
import { Card, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { Colors, FontWeight, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { FeatureSearch } from '../FeatureSearch';
import { HomeViewSwitcher } from './HomeViewSwitcher';
import { groupHomeItemsByCategory, type HomeViewMode } from './viewMode';
import type { HomeTile } from './visibleTiles';

type HomeQuickAccessSectionProps = {
  tiles: readonly HomeTile[];
  /** The view that the person has chosen. Without a mode there is only the plain grid, and no switch. */
  mode?: HomeViewMode;
  onMode?: (mode: HomeViewMode) => void;
};

export function HomeQuickAccessSection({ tiles, mode, onMode }: HomeQuickAccessSectionProps) {
  const { primary } = useScreenColors();
  return (
    <Section title="Quick Access" right={mode && onMode ? <HomeViewSwitcher value={mode} onChange={onMode} /> : null}>
      <FeatureSearch items={tiles} />
      <UntilTilesKnown>
        {mode === 'category' ? (
          groupHomeItemsByCategory(tiles).map(({ key, label, items }) => (
            <View key={key} style={{ gap: Spacing.sm }}>
              <Line>
                <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: primary }} />
                <Words heading size="sm" bold capitals>
                  {label}
                </Words>
                <Pill small text={String(items.length)} colors={[Colors.border, Colors.text]} />
              </Line>
              <TileGrid tiles={items} />
            </View>
          ))
        ) : (
          <TileGrid tiles={tiles} />
        )}
      </UntilTilesKnown>
    </Section>
  );
}

/**
 * Shows tiles faintly, and doesn't let them be pressed, while the list of the school's features is loading, unless that takes too long.
 * The unused tiles then disappear and the others move up, so an early press could open the wrong one.
 */
export function UntilTilesKnown({ children }: { children: ReactNode }) {
  // The home has asked already, and this part of it may come later.
  const { loading } = useSchoolServices({ fetchPolicy: 'cache-first' });
  const waiting = !useInTime(!loading);
  return (
    <View
      key={String(waiting)}
      aria-hidden={waiting}
      style={{ gap: Spacing.md, ...(waiting && { opacity: 0.3, pointerEvents: 'none' }) }}
    >
      {children}
    </View>
  );
}

/** Tiles in rows of four, or of three on phones with large texts. */
export function TileGrid({ tiles }: { tiles: readonly HomeTile[] }) {
  const width = useWindowDimensions().fontScale > 1.15 ? '33.3%' : '25%';
  return (
    <Card style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 0, padding: 2, paddingVertical: Spacing.xs }}>
      {tiles.map(({ icon, label, route, tone }) => (
        <Press
          key={route}
          role="button"
          aria-label={label.replace('\n', ' ')}
          onPress={() => openRoute(route)}
          style={({ pressed }) => ({
            width,
            alignItems: 'center',
            gap: 6,
            paddingVertical: Spacing.md,
            // Keeps the labels of neighbouring tiles apart.
            paddingHorizontal: 2,
            opacity: pressed ? 0.6 : 1,
          })}
        >
          <IconSquare icon={icon} tone={tone} size={40} />
          <Words size="xs" centred lines={2} style={{ fontWeight: FontWeight.medium }}>
            {label}
          </Words>
        </Press>
      ))}
    </Card>
  );
}
