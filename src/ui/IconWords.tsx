import type { ComponentProps } from 'react';
import { ActivityIndicator, View } from 'react-native';
import type { Icon } from './Button';
import { Line } from './Card';
import { usePalette, useScreenColors } from './palette';
import { FontSize, type Spacing } from './tokens';
import { Words } from './Words';

/** An icon that turns, for texts such as "Loading events...". */
export const Spinner: Icon = ({ color }) => <ActivityIndicator aria-hidden size="small" color={color} />;

type IconWordsProps = ComponentProps<typeof Words> & {
  icon: Icon;
  /** The icon's colour, if it isn't that of the text. True gives it the screen's colour. */
  tint?: string | true;
  gap?: keyof typeof Spacing;
  /** Puts the icon beside the first line of a long text instead of its middle. */
  top?: boolean;
};

/** A small icon before a text, such as a clock before a time. Without a text nothing is shown. */
export function IconWords({ icon: Picture, tint, gap = 'sm', top, ...words }: IconWordsProps) {
  const { primary } = useScreenColors();
  const { secondaryText } = usePalette();
  if (!words.children) return null;
  return (
    <Line gap={gap} top={top} style={{ flexShrink: 1, maxWidth: '100%' }}>
      <View style={top ? { paddingTop: 2 } : undefined}>
        <Picture
          size={FontSize[words.size ?? 'base'] + 2}
          color={tint === true ? primary : (tint ?? words.color ?? secondaryText)}
        />
      </View>
      {/* `minWidth` lets a long word without spaces, such as a mail address, break at the edge. */}
      <Words {...words} style={{ minWidth: 0, ...words.style }} />
    </Line>
  );
}
