/*
 * Draws a short text as a rounded label in which one colour serves the text, the optional dot and,
 * thinned by `tint`, the background.
 */
import { type DimensionValue, Text, View } from 'react-native';
import { FontSize, FontWeight, Radius, tint } from '@/ui/tokens';

/**
 * `alpha` affects the background alone. Text wider than `maxWidth` allows shrinks and is cut off
 * on its single line.
 */
type PillProps = { text: string; colour: string; dot?: boolean; alpha?: string; maxWidth?: DimensionValue };

/** A word or a number in its colour, on a faint tint of it. */
export const Pill = ({ text, colour, dot, alpha = '18', maxWidth = '100%' }: PillProps) => (
  <View
    style={{
      maxWidth,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      paddingHorizontal: 10,
      paddingVertical: 4,
      borderRadius: Radius.full,
      backgroundColor: tint(colour, alpha),
    }}
  >
    {dot ? <View style={{ width: 6, height: 6, borderRadius: 3, backgroundColor: colour }} /> : null}
    <Text
      numberOfLines={1}
      style={{ flexShrink: 1, fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: colour }}
    >
      {text}
    </Text>
  </View>
);
