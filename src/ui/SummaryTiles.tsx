import { View } from 'react-native';
import type { Icon } from './Button';
import { Card } from './Card';
import { IconWords } from './IconWords';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

export type Tile = readonly [icon: Icon, label: string, value: string | number, color?: string];

/** What something comes to, two to a row. */
export const SummaryTiles = ({ tiles, color = Colors.primary }: { tiles: readonly Tile[]; color?: string }) => (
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
