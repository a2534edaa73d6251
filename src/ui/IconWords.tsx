import type { ComponentProps } from 'react';
import { ActivityIndicator, View } from 'react-native';
import type { Icon } from './Button';
import { Line } from './Card';
import { usePalette } from './palette';
import { FontSize, type Spacing } from './tokens';
import { Words } from './Words';

/** Turns before words that say what is on its way. */
export const Spinner: Icon = ({ color }) => <ActivityIndicator aria-hidden size="small" color={color} />;

type IconWordsProps = ComponentProps<typeof Words> & {
  icon: Icon;
  /** Of the picture, where it isn't that of the words. */
  tint?: string;
  gap?: keyof typeof Spacing;
  /** Beside the first of several lines instead of their middle. */
  top?: boolean;
};

/** A small picture before a few words, such as a clock before a time. Without words there is nothing. */
export function IconWords({ icon: Picture, tint, gap = 'sm', top, ...words }: IconWordsProps) {
  const { secondaryText } = usePalette();
  if (!words.children) return null;
  return (
    <Line gap={gap} top={top} style={{ flexShrink: 1, maxWidth: '100%' }}>
      <View style={top ? { paddingTop: 2 } : undefined}>
        <Picture size={FontSize[words.size ?? 'base'] + 2} color={tint ?? words.color ?? secondaryText} />
      </View>
      {/* A word without blanks, such as an address, breaks at the edge. */}
      <Words {...words} style={{ minWidth: 0, ...words.style }} />
    </Line>
  );
}
