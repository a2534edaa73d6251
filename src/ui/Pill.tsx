import { type TextStyle, View, type ViewStyle } from 'react-native';
import type { Icon } from './Button';
import { Radius, Spacing, type Tone, Tones } from './tokens';
import { Words } from './Words';

type PillProps = {
  text: string;
  tone?: Tone;
  /** Colours of its own instead of a tone's. */
  colors?: readonly [ground: string, ink: string];
  small?: boolean;
  letters?: TextStyle['textTransform'];
  /** A dot of the same colour before the text. */
  dot?: boolean;
  icon?: Icon;
  style?: ViewStyle;
};

/** A word or two on a coloured background, such as a state or a role. */
export function Pill({ text, tone = 'slate', colors, small, letters, dot, icon: Picture, style }: PillProps) {
  const [backgroundColor, color] = colors ?? [Tones[tone].bg, Tones[tone].ink];
  return (
    <View
      style={{
        maxWidth: '100%',
        flexDirection: 'row',
        alignItems: 'center',
        gap: 6,
        paddingHorizontal: small ? Spacing.sm : 10,
        paddingVertical: small ? 2 : 3,
        borderRadius: Radius.full,
        backgroundColor,
        ...style,
      }}
    >
      {dot ? <View style={{ width: 6, height: 6, borderRadius: 3, backgroundColor: color }} /> : null}
      {Picture ? <Picture size={small ? 12 : 14} color={color} /> : null}
      <Words
        size={small ? 'xs' : 'sm'}
        bold={small}
        strong
        lines={1}
        color={color}
        style={{ flexShrink: 1, textTransform: letters }}
      >
        {text}
      </Words>
    </View>
  );
}
