import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type Asked, Outdated } from '@/data/ask';
import { Section } from '@/ui/Section';
import { Spacing } from '@/ui/tokens';

/** The style of a card with a number: two cards fit side by side. */
export const overviewCard = { flexGrow: 1, flexBasis: '40%', gap: Spacing.xs, padding: Spacing.md } as const;

type SchoolOverviewProps = {
  asked: Asked;
  cards: ReactNode;
  /** Shown below the cards. */
  children?: ReactNode;
};

/** The section with the school's numbers, such as its students and teachers. */
export const SchoolOverview = ({ asked, cards, children }: SchoolOverviewProps) => (
  <Section title="School Overview" busy={asked.loading}>
    <Outdated asked={asked} />
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>{cards}</View>
    {children}
  </Section>
);
