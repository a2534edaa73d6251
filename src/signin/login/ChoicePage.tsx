/*
 * Lays out a full-screen choice in place of the login's form, and the cards that go into it. The
 * page supplies the ground, the logo, the heading and the way back, while its caller passes the
 * cards as children. A card takes its colours from the role and hands its press to `usePress`,
 * whose busy flag swaps the arrow for a spinner. Neither holds what was typed or chosen; that
 * stays with the caller.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StatusBar } from 'expo-status-bar';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, BackHandler, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, type Icon, usePress } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SchoolLogo } from '../SchoolLogo';
import { GROUND, GROUND_GRADIENT } from './palette';
import type { RoleDefinition } from './roles';
import type { LoginSchool } from './useLoginSchool';

type ChoicePageProps = {
  school: LoginSchool;
  title: string;
  text: string;
  /** The button below the cards. The phone's back button does the same. */
  back: { label: string; icon: Icon; onPress: () => void; disabled?: boolean };
  children: ReactNode;
};

/** Takes the place of the login's form: a few cards to choose from, and a button that leads back. */
export function ChoicePage({ school, title, text, back, children }: ChoicePageProps) {
  const insets = useSafeAreaInsets();
  // Reads `back` at the moment of the press, so a listener that is registered once still calls the
  // callback of the latest render. The true tells React Native that the press is dealt with;
  // otherwise the phone would go on to its own way back.
  const goBack = useEffectEvent(() => {
    back.onPress();
    return true;
  });
  // Registered once per mount. Without the removal, the listener would go on swallowing the back
  // button after the page is gone.
  useEffect(() => {
    const listener = BackHandler.addEventListener('hardwareBackPress', () => goBack());
    return () => listener.remove();
  }, []);

  return (
    <LinearGradient {...GROUND_GRADIENT} style={{ flex: 1 }}>
      <StatusBar style="light" />
      <ScrollView
        contentContainerStyle={{
          flexGrow: 1,
          justifyContent: 'center',
          gap: Spacing.md,
          paddingTop: insets.top + Spacing['2xl'],
          paddingHorizontal: Spacing.lg,
          paddingBottom: insets.bottom + Spacing.xl,
        }}
      >
        <SchoolLogo uri={school.logo} name={school.name} />
        <View style={{ gap: Spacing.xs, marginVertical: Spacing.sm }}>
          <Words centred heading size="2xl" bold color={Colors.textOnPrimary}>
            {title}
          </Words>
          <Words centred color={Colors.textOnPrimary}>
            {text}
          </Words>
        </View>
        {children}
        <Button
          {...back}
          look="plain"
          color={GROUND}
          style={{ marginTop: Spacing.sm, paddingVertical: Spacing.sm, backgroundColor: Colors.surface }}
        />
      </ScrollView>
    </LinearGradient>
  );
}

type ChoiceCardProps = {
  role: RoleDefinition;
  /**
   * Takes the place of the role's own picture.
   */
  icon?: Icon;
  title: string;
  lines: ReactNode;
  /** What a screen reader says for the card. */
  label: string;
  disabled: boolean;
  onPress: () => unknown;
  /** Buttons beside the choice itself. */
  children?: ReactNode;
};

export function ChoiceCard({ role, icon, title, lines, label, disabled, onPress, children }: ChoiceCardProps) {
  // `busy` belongs to this card, `disabled` comes from the caller. A card that is disabled but not
  // busy fades to 0.6, while a busy one keeps its full strength, so the chosen card stands out
  // when the whole list is disabled.
  const [press, busy] = usePress(onPress);
  const Picture = icon ?? role.icon;
  return (
    <Card style={{ ...Shadow.md, flexDirection: 'row', gap: 0, padding: 0, borderRadius: Radius.xl }}>
      <Press
        role="button"
        aria-label={label}
        aria-busy={busy}
        disabled={disabled}
        onPress={press}
        style={({ pressed }) => ({ flex: 1, padding: Spacing.md, opacity: pressed || (disabled && !busy) ? 0.6 : 1 })}
      >
        <Line gap="md">
          <LinearGradient colors={role.gradient} style={{ ...round, width: 48, height: 48, borderRadius: Radius.lg }}>
            <Picture size={24} color={Colors.textOnPrimary} />
          </LinearGradient>
          <Column gap={Spacing.xs}>
            <Words size="md" bold lines={2}>
              {title}
            </Words>
            {lines}
          </Column>
          <View style={{ ...round, backgroundColor: role.light }}>
            {busy ? <ActivityIndicator size="small" color={role.color} /> : <ArrowRight size={18} color={role.color} />}
          </View>
        </Line>
      </Press>
      {children}
    </Card>
  );
}

/**
 * Spread first wherever it is used, so that later values win: the role's picture becomes 48 wide
 * with less rounded corners, and the arrow's circle keeps 32.
 */
const round = {
  width: 32,
  height: 32,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: Radius.full,
} as const;

/**
 * `text` falls back to the role's label. `flex-start` keeps the pill as wide as its text instead
 * of stretching it across a column.
 */
export const RoleMark = ({ role, text = role.label }: { role: RoleDefinition; text?: string }) => (
  <Pill small text={text} colors={[role.light, role.color]} style={{ alignSelf: 'flex-start' }} />
);
