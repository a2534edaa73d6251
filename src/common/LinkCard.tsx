import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import type { Icon } from '@/ui/Button';
import { Card, Column, Edge, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/rows';
import { Spacing, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { openRoute } from './openRoute';

type LinkCardProps = {
  icon: Icon;
  tone: Tone;
  title: string;
  text: string;
  route: string;
  /** Before the chevron. */
  badge?: ReactNode;
};

/** A card that leads to a screen. */
export const LinkCard = ({ icon, tone, title, text, route, badge }: LinkCardProps) => (
  <Card onPress={() => openRoute(route)} style={{ padding: Spacing.md, paddingLeft: Spacing.base }}>
    <Edge color={Tones[tone].icon} width={4} />
    <Line gap="md">
      <IconSquare icon={icon} tone={tone} size={40} />
      <Column>
        <Words size="md" strong>
          {title}
        </Words>
        <Words size="sm" quiet>
          {text}
        </Words>
      </Column>
      {badge}
      <ChevronRight size={18} color={Tones[tone].icon} />
    </Line>
  </Card>
);
