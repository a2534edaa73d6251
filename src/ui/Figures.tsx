import { View, type ViewStyle } from 'react-native';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

export type Figure = readonly [label: string, value: number | string, color?: string];

type FiguresProps = {
  items: readonly Figure[];
  /** White text, for a dark background. */
  light?: boolean;
  style?: ViewStyle;
};

/** Numbers side by side, each over its name. With large print the last ones move to a second line. */
export const Figures = ({ items, light, style }: FiguresProps) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm, ...style }}>
    {items.map(([label, value, color]) => (
      <View key={label} accessible style={{ flexGrow: 1, minWidth: 56, alignItems: 'center' }}>
        <Words size="xl" bold color={color ?? (light ? Colors.textOnPrimary : undefined)}>
          {value}
        </Words>
        <Words size="xs" strong quiet capitals color={light ? Colors.textOnPrimary : undefined}>
          {label}
        </Words>
      </View>
    ))}
  </View>
);
