import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import type { GET_PRINCIPAL_DASHBOARD_SUMMARY } from '@/api/principal';
import { Spacing } from '@/ui/tokens';
import { type Asked, card, Retry, Section } from './sections';

export type Summary = ResultOf<typeof GET_PRINCIPAL_DASHBOARD_SUMMARY>['getPrincipalDashboardSummary'];

/** What the cards with the school's figures have in common: two stand side by side. */
export const overviewCard: ViewStyle = {
  ...card,
  flexGrow: 1,
  flexBasis: '40%',
  gap: Spacing.xs,
  padding: Spacing.md,
};

type SchoolOverviewProps = {
  asked: Asked;
  cards: ReactNode;
  /** Below the cards. */
  children?: ReactNode;
};

/** The school in figures. */
export const SchoolOverview = ({ asked, cards, children }: SchoolOverviewProps) => (
  <Section title="School Overview" busy={asked.loading} right={<Retry asked={asked} of="School Overview" />}>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>{cards}</View>
    {children}
  </Section>
);
