import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Icon } from './Button';
import { Card, Column, Line } from './Card';
import { IconSquare, type Tone } from './rows';
import { Colors, Spacing, Tones } from './tokens';
import { Words } from './Words';

type RecordCardProps = {
  icon?: Icon;
  /** Of the picture and of the amount. */
  tone?: Tone;
  title: string;
  /** Below the title; empty ones are left out. */
  lines?: readonly (string | null | undefined | false)[];
  /** A `Pill` at the right end. */
  badge?: ReactNode;
  /** Over the amount, such as "Due". */
  label?: string;
  amount?: string;
  /** Below the amount, small. */
  note?: string;
  onPress?: () => unknown;
  /** Below a thin rule: what the record is made of. */
  children?: ReactNode;
};

/** One entry of a ledger, a journey or a bed: what it is on the left, its amount or its state on the right. */
export function RecordCard({
  icon,
  tone = 'slate',
  title,
  lines = [],
  badge,
  label,
  amount,
  note,
  onPress,
  children,
}: RecordCardProps) {
  const ink = typeof tone === 'string' ? Tones[tone].ink : tone[1];
  return (
    <Card onPress={onPress} style={{ gap: Spacing.md }}>
      <Line gap="md" top>
        {icon ? <IconSquare icon={icon} tone={tone} /> : null}
        <Column>
          <Words size="md" strong>
            {title}
          </Words>
          {lines.map((line) =>
            line ? (
              <Words key={line} size="sm" quiet>
                {line}
              </Words>
            ) : null,
          )}
        </Column>
        {badge || amount ? (
          <View style={{ alignItems: 'flex-end', gap: 2, maxWidth: '48%' }}>
            {badge}
            {label ? (
              <Words size="xs" quiet>
                {label}
              </Words>
            ) : null}
            {amount ? (
              <Words size="md" bold color={ink}>
                {amount}
              </Words>
            ) : null}
            {note ? (
              <Words size="xs" quiet>
                {note}
              </Words>
            ) : null}
          </View>
        ) : null}
      </Line>
      {children ? (
        <View style={{ gap: Spacing.xs, paddingTop: Spacing.md, borderTopWidth: 1, borderColor: Colors.border }}>
          {children}
        </View>
      ) : null}
    </Card>
  );
}
