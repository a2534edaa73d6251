import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import type { Icon } from './Button';
import { Column, Line } from './Card';
import { IconWords } from './IconWords';
import { useScreenColors } from './palette';
import { Colors } from './tokens';
import { InLine, Words } from './Words';

type FactProps = {
  label: string;
  /** A text or a `Pill`. If it is null the label isn't shown either. A value that the school has left empty keeps its label. */
  value: ReactNode;
  /** Writes the label in small capitals. */
  capitals?: boolean;
  /** The colour of the value. */
  color?: string;
  icon?: Icon;
  /** The colour of the icon. True gives it the screen's colour. */
  tint?: string | true;
  /** White text, for a dark background. */
  light?: boolean;
  /** Puts the label and the value at both ends of a line instead of one over the other. */
  apart?: boolean;
  /** A small text at the end of the line, when there is an icon. */
  note?: string | number | null;
  /** The most lines that the value takes. */
  lines?: number;
};

/** A small label over its value. Several of them in a `Line` share its width. */
export function Fact({
  label,
  value,
  capitals,
  color,
  icon: Picture,
  tint = Colors.textSecondary,
  light,
  apart,
  note,
  lines,
}: FactProps) {
  const { primary } = useScreenColors();
  const inLine = useContext(InLine);
  if (value === null || value === undefined) return null;
  const white = light ? Colors.textOnPrimary : undefined;
  if (apart)
    return (
      <Line apart top>
        {Picture ? (
          <IconWords icon={Picture} tint={tint} quiet color={white}>
            {label}
          </IconWords>
        ) : (
          <Words quiet color={white}>
            {label}
          </Words>
        )}
        <Words strong lines={lines} color={color ?? white} style={{ minWidth: 0, textAlign: 'right' }}>
          {value}
        </Words>
      </Line>
    );
  const Frame = inLine || Picture ? Column : View;
  const fact = (
    <Frame>
      <Words {...(capitals ? { size: 'xs', strong: true, capitals } : { size: 'sm' })} quiet color={white}>
        {label}
      </Words>
      {typeof value === 'object' ? (
        <View style={{ alignItems: 'flex-start' }}>{value}</View>
      ) : (
        <Words strong lines={lines} color={color ?? white}>
          {value}
        </Words>
      )}
    </Frame>
  );
  return Picture ? (
    <Line style={inLine ? { flex: 1 } : undefined}>
      <Picture size={20} color={tint === true ? primary : tint} />
      {fact}
      {note ? (
        <Words size="sm" quiet style={{ maxWidth: '45%', textAlign: 'right' }}>
          {note}
        </Words>
      ) : null}
    </Line>
  ) : (
    fact
  );
}
