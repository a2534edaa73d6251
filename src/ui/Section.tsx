import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { Line } from './Card';
import { IconRows, type RowData } from './IconRows';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

type SectionProps = {
  title: string;
  /** Writes the title in small capitals, as over `rows`. */
  small?: boolean;
  /** Shows a spinner beside the title, while the content is being loaded again. */
  busy?: boolean;
  /** Stands at the other end of the title's line. */
  right?: ReactNode;
  /** Draws a card with these rows instead of the children. */
  rows?: RowData[];
  children?: ReactNode;
};

/** A part of a page with a title. */
export const Section = ({ title, small = false, busy = false, right, rows, children }: SectionProps) => (
  <View style={{ gap: small ? Spacing.sm : Spacing.md }}>
    <Line wrap style={{ rowGap: Spacing.xs, ...(small && { paddingHorizontal: Spacing.xs }) }}>
      <Words heading bold {...(small ? { size: 'sm', quiet: true, capitals: true } : { size: 'lg' })}>
        {title}
      </Words>
      {busy ? <ActivityIndicator aria-label={`Loading ${title}`} size="small" color={Colors.textTertiary} /> : null}
      <View style={{ flexGrow: 1 }} />
      {right}
    </Line>
    {rows ? <IconRows rows={rows} /> : children}
  </View>
);
