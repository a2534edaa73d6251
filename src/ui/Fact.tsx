import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import type { Icon } from './Button';
import { Column, Line } from './Card';
import { IconWords } from './IconWords';
import { Colors } from './tokens';
import { InLine, Words } from './Words';

type FactProps = {
  label: string;
  /** Without one nothing is shown at all. */
  value: ReactNode;
  /** Of the value. */
  color?: string;
  icon?: Icon;
  /** Of the picture. */
  tint?: string;
  /** For a dark ground. */
  light?: boolean;
  /** At both ends of a line instead of one over the other. */
  apart?: boolean;
  /** At the end of the line. */
  note?: string | number | null;
  /** The most lines that the value takes. */
  lines?: number;
};

/** A small label over its value: words, or a pill. Beside others it takes its share of the line. */
export function Fact({
  label,
  value,
  color,
  icon: Picture,
  tint = Colors.textSecondary,
  light,
  apart,
  note,
  lines,
}: FactProps) {
  const inLine = useContext(InLine);
  if (value === null || value === undefined || value === '') return null;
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
      <Words size="sm" quiet color={white}>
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
      <Picture size={20} color={tint} />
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
