/*
 * Draws a card that opens its route when pressed, with a badge, if given, between the title and
 * the arrow.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import type { Icon } from '@/ui/Button';
import { Card, Edge } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Spacing, type Tone, Tones } from '@/ui/tokens';
import { openRoute, type Route } from './openRoute';

type LinkCardProps = {
  icon: Icon;
  /**
   * Picks the entry of Tones whose icon colour paints both the edge and the arrow, so the two
   * match.
   */
  tone: Tone;
  title: string;
  text: string;
  /**
   * Goes to openRoute on a press, not while the card is drawn.
   */
  route: Route;
  /** Shown before the arrow at the right. */
  badge?: ReactNode;
};

/** A card that leads to a screen. */
export const LinkCard = ({ icon, tone, title, text, route, badge }: LinkCardProps) => (
  <Card onPress={() => openRoute(route)} style={{ padding: Spacing.md, paddingLeft: Spacing.base }}>
    <Edge color={Tones[tone].icon} width={4} />
    <IconTitle icon={icon} tone={tone} size={40} title={title} text={text}>
      {badge}
      <ChevronRight size={18} color={Tones[tone].icon} />
    </IconTitle>
  </Card>
);
