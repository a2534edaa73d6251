/*
 * Lays out labelled values as boxes that share the spare width of a row, each offered to a screen
 * reader as one element.
 */
import { Text, View, type ViewStyle } from 'react-native';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';

/**
 * The label is also the React key, so labels must differ within one list. Without a colour the
 * value takes the normal text colour.
 */
export type Figure = readonly [label: string, value: number | string, color?: string];

/** Numbers over their names, side by side; a large print moves the last ones into a second line. */
export const Figures = ({ items, style }: { items: readonly Figure[]; style?: ViewStyle }) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm, ...style }}>
    {items.map(([label, value, color = Colors.text]) => (
      <View key={label} accessible style={{ flexGrow: 1, minWidth: 56, alignItems: 'center' }}>
        <Text style={{ fontSize: FontSize.xl, fontWeight: FontWeight.bold, color }}>{value}</Text>
        <Text
          style={{
            fontSize: FontSize.xs,
            fontWeight: FontWeight.semibold,
            textTransform: 'uppercase',
            color: Colors.textSecondary,
          }}
        >
          {label}
        </Text>
      </View>
    ))}
  </View>
);
