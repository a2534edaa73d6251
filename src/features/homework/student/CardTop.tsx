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
  /** Shown at the right end, one below the other. */
  pills: ReactNode;
  onPress: () => void;
  children: ReactNode;
};

/**
 * The top of a homework's or an assignment's card. A press on it opens the page. Buttons stand below it and not inside, since screen
 * readers can't reach a button in another button.
 */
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
