import { useContext } from 'react';
import { View } from 'react-native';
import type { Icon } from './Button';
import { Column, Line } from './Card';
import { Colors } from './tokens';
import { InLine, Words } from './Words';

type FactProps = {
  label: string;
  /** Nothing at all is shown without one. */
  value: string | number | null | undefined;
  /** Of the value. */
  color?: string;
  icon?: Icon;
  /** Of the picture. */
  tint?: string;
  /** For a dark ground. */
  light?: boolean;
  /** The most lines that the value takes. */
  lines?: number;
};

/** A small label over its value. Beside others it takes its share of the line. */
export function Fact({ label, value, color, icon: Picture, tint = Colors.textSecondary, light, lines }: FactProps) {
  const inLine = useContext(InLine);
  if (value === null || value === undefined || value === '') return null;
  const Frame = inLine || Picture ? Column : View;
  const white = light ? Colors.textOnPrimary : undefined;
  const fact = (
    <Frame>
      <Words size="sm" quiet color={white}>
        {label}
      </Words>
      <Words strong lines={lines} color={color ?? white}>
        {value}
      </Words>
    </Frame>
  );
  return Picture ? (
    <Line style={inLine ? { flex: 1 } : undefined}>
      <Picture size={20} color={tint} />
      {fact}
    </Line>
  ) : (
    fact
  );
}
