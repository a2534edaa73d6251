import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { IconSquare, type IconTone } from '@/ui/IconRows';
import { Press } from '@/ui/Press';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type CardTopProps = {
  icon: Icon;
  tone?: IconTone;
  title: string | null;
  text: string | null;
  /** At the right end, one below the other. */
  pills: ReactNode;
  /** Opens the page. */
  onPress: () => void;
  children: ReactNode;
};

/** The part of a card that opens its page. Buttons stand below it: nobody would reach them inside of one. */
export const CardTop = ({
  icon,
  tone = [Colors.primaryLight, Colors.primary],
  title,
  text,
  pills,
  onPress,
  children,
}: CardTopProps) => (
  <Press role="button" onPress={onPress} style={({ pressed }) => ({ gap: Spacing.sm, opacity: pressed ? 0.6 : 1 })}>
    <Line top>
      <IconSquare icon={icon} tone={tone} />
      <Column>
        <Words size="md" bold lines={2}>
          {title}
        </Words>
        <Words quiet lines={2}>
          {text}
        </Words>
      </Column>
      <View style={{ alignItems: 'flex-end', gap: Spacing.xs }}>{pills}</View>
    </Line>
    {children}
  </Press>
);
