/*
 * Keeps the chosen tab in its own state and renders either the view of one day or the summary of a
 * month below it, beginning with the day. The two are never mounted together, so a switch of tabs
 * drops whatever the view that is left holds in its own component state.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { Tabs } from '@/ui/Tabs';
import { Colors, RoleColors } from '@/ui/tokens';
import { DayView } from './DayView';
import { MonthlySummaryView } from './MonthlySummaryView';

const TABS = [
  ['day', 'Day View'],
  ['month', 'Monthly Summary'],
] as const;

/** The substitutes for absent teachers, on one day or over a month. */
export function ProxyClassesScreen() {
  const [tab, setTab] = useState<'day' | 'month'>('day');
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <PrincipalHeader centred title="Proxy Classes" />
      <Tabs tabs={TABS} value={tab} onSelect={setTab} color={RoleColors.Principal.primary} />
      {tab === 'day' ? <DayView /> : <MonthlySummaryView />}
    </View>
  );
}
