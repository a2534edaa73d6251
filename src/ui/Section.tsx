import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { Line } from './Card';
import { IconRows, type RowData } from './IconRows';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

type SectionProps = {
  title: string;
  /** In small capitals, over rows. */
  small?: boolean;
  /** While what it shows is asked for again. */
  busy?: boolean;
  /** At the other end of the title. */
  right?: ReactNode;
  /** A card of rows below the title, in place of children. */
  rows?: RowData[];
  children?: ReactNode;
};

/** A title over what belongs to it. */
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
