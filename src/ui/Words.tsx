import { createContext, useContext } from 'react';
import { Text, type TextProps, type TextStyle } from 'react-native';
import { usePalette } from './palette';
import { FontSize, FontWeight } from './tokens';

/** Set by `Line`: what stands beside other things gives way to them. */
export const InLine = createContext(false);

type WordsProps = Omit<TextProps, 'style' | 'numberOfLines'> & {
  /** `base` is running text. */
  size?: keyof typeof FontSize;
  bold?: boolean;
  /** Between running text and bold. */
  strong?: boolean;
  /** In the second colour, for what is read after the rest. */
  quiet?: boolean;
  color?: string;
  /** The most lines it takes. */
  lines?: number;
  centred?: boolean;
  capitals?: boolean;
  /** The title of the page, or of a part of it. */
  heading?: boolean | 'page';
  /** For what a design fixes beyond that. */
  style?: TextStyle;
};

/** Every text of the app. */
export function Words({
  size = 'base',
  bold,
  strong,
  quiet,
  color,
  lines,
  centred,
  capitals,
  heading,
  role = heading ? 'heading' : undefined,
  style,
  ...rest
}: WordsProps) {
  const palette = usePalette();
  const inLine = useContext(InLine);
  return (
    <Text
      role={role}
      aria-level={role === 'heading' ? (heading === 'page' ? 1 : 2) : undefined}
      numberOfLines={lines}
      style={{
        fontSize: FontSize[size],
        fontWeight: bold ? FontWeight.bold : strong ? FontWeight.semibold : FontWeight.regular,
        color: color ?? (quiet ? palette.secondaryText : palette.text),
        ...(inLine && { flexShrink: 1 }),
        // A word without blanks breaks at the edge, also in the middle of a card and in a share of a line.
        ...(style?.flex && { minWidth: 0 }),
        ...(centred && { maxWidth: '100%', textAlign: 'center' }),
        ...(capitals && { textTransform: 'uppercase' }),
        ...style,
      }}
      {...rest}
    />
  );
}
