/*
 * Lays out figures as cards that wrap: each starts at 40% of the width and grows, so two fill a
 * row and an odd last one stretches across its own.
 */
import { View } from 'react-native';
import type { Icon } from './Button';
import { Card } from './Card';
import { IconWords } from './IconWords';
import { useColor } from './palette';
import { Spacing } from './tokens';
import { Words } from './Words';

/**
 * The label is also the React key, so no two tiles of a list may share it. The colour here goes to
 * the value alone.
 */
export type Tile = readonly [icon: Icon, label: string, value: string | number, color?: string];

/** Tiles with an icon, a label and a number, such as a total. Two stand in a row. */
export function SummaryTiles({ tiles, color: given }: { tiles: readonly Tile[]; color?: string }) {
  const color = useColor(given);
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>
      {tiles.map(([Picture, label, value, ink]) => (
        <Card key={label} accessible style={{ flexGrow: 1, flexBasis: '40%', gap: Spacing.xs, padding: Spacing.md }}>
          <IconWords icon={Picture} tint={color} size="sm" quiet>
            {label}
          </IconWords>
          <Words size="lg" bold color={ink}>
            {value}
          </Words>
        </Card>
      ))}
    </View>
  );
}
