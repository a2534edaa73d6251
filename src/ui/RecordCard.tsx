import type { ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';
import type { Icon } from './Button';
import { Card, Column, Edge, Line } from './Card';
import { Expandable } from './Expandable';
import { IconSquare, type IconTone } from './IconRows';
import { joinParts } from './text';
import { Colors, Spacing, Tones } from './tokens';
import { Words } from './Words';

type RecordCardProps = {
  icon?: Icon;
  /** The colours of the icon and the amount. */
  tone?: IconTone;
  /** The amount's own colour, such as red for what is owed. */
  ink?: keyof typeof Tones;
  title: string;
  /** Small texts below the title. Empty ones are left out. */
  lines?: readonly (string | null | undefined | false)[];
  /** A `Pill` at the right end. */
  badge?: ReactNode;
  /** A small text over the amount, such as "Due". */
  label?: string;
  amount?: string;
  /** A small text below the amount. */
  note?: string | false;
  noteInk?: keyof typeof Tones;
  /** The colour of a mark along the left edge. */
  edge?: string;
  /** The background, if it isn't white. */
  fill?: string;
  onPress?: () => unknown;
  /** Details below a thin line, such as what a payment was for. */
  children?: ReactNode;
  /** Hides the children until somebody presses the record. */
  folds?: boolean;
};

/** A card for one record, such as a payment: what it is on the left, its amount or its state on the right. */
export function RecordCard({
  icon,
  tone = 'slate',
  ink,
  title,
  lines = [],
  badge,
  label,
  amount,
  note,
  noteInk,
  edge,
  fill,
  onPress,
  children,
  folds,
}: RecordCardProps) {
  const color = typeof tone === 'string' ? Tones[ink ?? tone].ink : ink ? Tones[ink].ink : tone[1];
  // With large print beside an amount, the title needs the icon's room too, or its words would break.
  const enlarged = useWindowDimensions().fontScale > 1.15 && !!amount;
  const record = (
    <Line gap="md" top>
      {icon && !enlarged ? <IconSquare icon={icon} tone={tone} /> : null}
      <Column>
        <Words size="md" strong>
          {title}
        </Words>
        {lines.map((line, at) =>
          line ? (
            <Words key={`${at} ${line}`} size="sm" quiet>
              {line}
            </Words>
          ) : null,
        )}
      </Column>
      {badge || amount ? (
        <View style={{ alignItems: 'flex-end', gap: 2, maxWidth: '52%' }}>
          {badge}
          {label ? (
            <Words size="xs" quiet>
              {label}
            </Words>
          ) : null}
          {amount ? (
            <Words size="md" bold color={color} style={{ textAlign: 'right' }}>
              {amount}
            </Words>
          ) : null}
          {note ? (
            <Words size="xs" quiet color={noteInk && Tones[noteInk].ink} style={{ textAlign: 'right' }}>
              {note}
            </Words>
          ) : null}
        </View>
      ) : null}
    </Line>
  );
  const parts = children ? (
    <View style={{ gap: Spacing.xs, paddingTop: Spacing.md, borderTopWidth: 1, borderColor: Colors.border }}>
      {children}
    </View>
  ) : null;
  return (
    <Card onPress={onPress} style={{ gap: Spacing.md, ...(fill && { backgroundColor: fill }) }}>
      {edge ? <Edge color={edge} /> : null}
      {folds && parts ? (
        <Expandable title={joinParts([title, label, amount], ', ')} header={<Column>{record}</Column>}>
          {parts}
        </Expandable>
      ) : (
        <>
          {record}
          {parts}
        </>
      )}
    </Card>
  );
}
