/*
 * Draws a short text as a rounded label in a given pair of colours.
 */
import { Text } from 'react-native';
import { FontSize, FontWeight, Radius } from '@/ui/tokens';

/**
 * The ground comes first; both are strings, so the type check accepts a swapped pair.
 */
type PillProps = { text: string; colors: readonly [ground: string, ink: string] };

/** A word in its colours. */
export const Pill = ({ text, colors: [backgroundColor, color] }: PillProps) => (
  <Text
    style={{
      paddingHorizontal: 10,
      paddingVertical: 3,
      borderRadius: Radius.full,
      overflow: 'hidden',
      fontSize: FontSize.sm,
      fontWeight: FontWeight.semibold,
      color,
      backgroundColor,
    }}
  >
    {text}
  </Text>
);
