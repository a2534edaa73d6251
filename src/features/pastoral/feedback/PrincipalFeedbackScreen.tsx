/*
 * Puts a header and a row of three tabs above one panel. The state holds a whole entry of `TABS`,
 * so the label that marks the active button and the component that is drawn can't drift apart.
 * Each panel loads its own data and gets no props from here. The staff's screen is the same one
 * with another role and gradient.
 */
import List from 'lucide-react-native/icons/list';
import Settings from 'lucide-react-native/icons/settings';
import Tag from 'lucide-react-native/icons/tag';
import { useState } from 'react';
import { View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import type { Icon } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { Colors, Radius, RoleColors, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CategoriesTab } from './CategoriesTab';
import { FeedbacksTab } from './FeedbacksTab';
import { SettingsTab } from './SettingsTab';

/**
 * The order here is the order on the screen, and the first entry is open at the start. The labels
 * must differ, since they are both the React key and the test for the active tab.
 */
const TABS = [
  { label: 'All Feedbacks', icon: List, Panel: FeedbacksTab },
  { label: 'Categories', icon: Tag, Panel: CategoriesTab },
  { label: 'Settings', icon: Settings, Panel: SettingsTab },
] as const;

/**
 * The gradient needs exactly three colours. Without props, the screen uses the principal's role
 * and a red gradient.
 */
type FeedbackScreenProps = { colors?: 'Principal' | 'Staff'; gradient?: readonly [string, string, string] };

/** Parents' feedback, its categories and its settings, for principals, administrators and staff. Leaving a tab resets its filters. */
export function PrincipalFeedbackScreen({
  colors = 'Principal',
  gradient = [Tones.red.ink, Tones.red.icon, Colors.error],
}: FeedbackScreenProps) {
  // `Panel` has a capital letter so that JSX treats it as a component. Another tab means another
  // component type, so React unmounts the old panel and its state is lost.
  const [{ label, Panel }, setTab] = useState<(typeof TABS)[number]>(TABS[0]);
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <QuickAccessHeader title="Feedback" role={colors} gradient={gradient} />
      <View role="tablist">
        <Line style={{ padding: Spacing.base, paddingBottom: Spacing.sm }}>
          {TABS.map((tab) => (
            <TabButton
              key={tab.label}
              label={tab.label}
              icon={tab.icon}
              active={tab.label === label}
              onPress={() => setTab(tab)}
            />
          ))}
        </Line>
      </View>
      <Panel />
    </View>
  );
}

/**
 * The staff's own gradient has to supply two colours, because with the sky colour in front they
 * must make up the three that the prop takes.
 */
export const StaffFeedbackScreen = () => (
  <PrincipalFeedbackScreen colors="Staff" gradient={[Tones.sky.icon, ...RoleColors.Staff.gradient]} />
);

type TabButtonProps = { label: string; icon: Icon; active: boolean; onPress: () => void };

/**
 * The icon is renamed to `Picture`, because JSX would read a lower-case name as a built-in
 * element.
 */
const TabButton = ({ label, icon: Picture, active, onPress }: TabButtonProps) => {
  const { primary } = useScreenColors();
  // One colour for icon and label, chosen together with the background: light text goes with the
  // filled active tab, the quieter one with the tinted tabs.
  const ink = active ? Colors.textOnPrimary : Colors.textSecondary;
  return (
    <Press
      role="tab"
      aria-selected={active}
      onPress={onPress}
      style={{
        flex: 1,
        minHeight: 52,
        alignItems: 'center',
        justifyContent: 'center',
        gap: Spacing.xs,
        paddingVertical: Spacing.xs,
        borderRadius: Radius.md,
        backgroundColor: active ? primary : tint(Colors.textTertiary, '22'),
      }}
    >
      <Picture size={16} color={ink} />
      <Words size="sm" strong centred color={ink}>
        {label}
      </Words>
    </Press>
  );
};
