import { Children, createContext, type ReactNode, useContext } from 'react';
import { Text, type TextProps, type TextStyle } from 'react-native';
import { usePalette } from './palette';
import { FontSize, FontWeight } from './tokens';

/** Whether a text stands in a `Line`. There it breaks into several lines rather than push other things out. */
export const InLine = createContext(false);

type WordsProps = Omit<TextProps, 'style' | 'numberOfLines'> & {
  /** `base` is the size of running text. */
  size?: keyof typeof FontSize;
  bold?: boolean;
  /** A little less than bold. */
  strong?: boolean;
  /** In the palette's second colour, for less important text. */
  quiet?: boolean;
  color?: string;
  /** The most lines that the text may take. The rest is cut off. */
  lines?: number;
  centred?: boolean;
  capitals?: boolean;
  /** The title of the page, or of a part of it. */
  heading?: boolean | 'page';
  /** For details of a design that the other props don't cover. */
  style?: TextStyle;
};

/**
 * Joins texts and numbers into one text, or gives each an element of its own where another element stands between them. Parents let the
 * browser translate the page, which replaces each text by an element. React writes on into a replaced text, unless that was alone.
 */
function alone(children: ReactNode) {
  if (!Array.isArray(children)) return children;
  const isText = (one: ReactNode) => typeof one === 'string' || typeof one === 'number';
  return children.some((one) => one && typeof one === 'object')
    ? Children.map(children, (one) => (isText(one) ? <Text>{one}</Text> : one))
    : children.filter(isText).join('');
}

/** Draws a text. All texts of the app are made with this component. */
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
  children,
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
        // These styles let a long word without spaces break at the edge, if the text shares a line or is centred.
        ...(style?.flex && { minWidth: 0 }),
        ...(centred && { maxWidth: '100%', textAlign: 'center' }),
        ...(capitals && { textTransform: 'uppercase' }),
        ...style,
      }}
      {...rest}
    >
      {alone(children)}
    </Text>
  );
}
