import { LinearGradient } from 'expo-linear-gradient';
import { StatusBar } from 'expo-status-bar';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, BackHandler, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, type Icon, usePress } from '@/ui/Button';
import { Pill } from '@/ui/Pill';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { SchoolLogo } from '../SchoolLogo';
import { GROUND, GROUND_GRADIENT } from './palette';
import type { RoleDefinition } from './roles';
import type { LoginSchool } from './useLoginSchool';

type ChoicePageProps = {
  school: LoginSchool;
  title: string;
  text: string;
  /** Where the button below the cards leads, and the phone's back button with it. */
  back: { label: string; icon: Icon; onPress: () => void; disabled?: boolean };
  children: ReactNode;
};

/** A question that takes the form's place: a few cards to choose from, and a way back. */
export function ChoicePage({ school, title, text, back, children }: ChoicePageProps) {
  const insets = useSafeAreaInsets();
  const goBack = useEffectEvent(() => {
    back.onPress();
    return true;
  });
  useEffect(() => {
    const listener = BackHandler.addEventListener('hardwareBackPress', () => goBack());
    return () => listener.remove();
  }, []);

  return (
    <LinearGradient {...GROUND_GRADIENT} style={{ flex: 1 }}>
      <StatusBar style="light" />
      <ScrollView
        contentContainerStyle={[
          styles.page,
          { paddingTop: insets.top + Spacing['2xl'], paddingBottom: insets.bottom + Spacing.xl },
        ]}
      >
        <SchoolLogo uri={school.logo} name={school.name} />
        <View style={styles.heading}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.text}>{text}</Text>
        </View>
        {children}
        <Button {...back} look="plain" color={GROUND} style={styles.back} />
      </ScrollView>
    </LinearGradient>
  );
}

type ChoiceCardProps = {
  role: RoleDefinition;
  icon?: Icon;
  title: string;
  lines: ReactNode;
  /** For those who hear it instead. */
  label: string;
  disabled: boolean;
  onPress: () => unknown;
  /** Buttons beside the choice itself. */
  children?: ReactNode;
};

export function ChoiceCard({ role, icon, title, lines, label, disabled, onPress, children }: ChoiceCardProps) {
  const [press, busy] = usePress(onPress);
  const Picture = icon ?? role.icon;
  return (
    <View style={styles.card}>
      <Pressable
        role="button"
        aria-label={label}
        aria-busy={busy}
        disabled={disabled}
        onPress={press}
        style={({ pressed }) => [styles.choice, { opacity: pressed || (disabled && !busy) ? 0.6 : 1 }]}
      >
        <LinearGradient colors={role.gradient} style={styles.avatar}>
          <Picture size={24} color={Colors.textOnPrimary} />
        </LinearGradient>
        <View style={styles.lines}>
          <Text numberOfLines={2} style={styles.name}>
            {title}
          </Text>
          {lines}
        </View>
        <View style={[styles.arrow, { backgroundColor: role.light }]}>
          {busy ? <ActivityIndicator size="small" color={role.color} /> : <ArrowRight size={18} color={role.color} />}
        </View>
      </Pressable>
      {children}
    </View>
  );
}

export const RolePill = ({ role, text = role.label }: { role: RoleDefinition; text?: string }) => (
  <Pill small text={text} colors={[role.light, role.color]} style={{ alignSelf: 'flex-start' }} />
);

export const CardLine = ({ text }: { text: string }) => (
  <Text numberOfLines={1} style={styles.line}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', gap: Spacing.md, paddingHorizontal: Spacing.lg },
  heading: { gap: Spacing.xs, marginTop: Spacing.sm, marginBottom: Spacing.sm },
  title: {
    fontSize: FontSize['2xl'],
    fontWeight: FontWeight.extraBold,
    textAlign: 'center',
    color: Colors.textOnPrimary,
  },
  text: { fontSize: FontSize.base, textAlign: 'center', color: Colors.textOnPrimary },
  back: { marginTop: Spacing.sm, paddingVertical: Spacing.sm, backgroundColor: Colors.surface },
  card: { ...Shadow.md, flexDirection: 'row', borderRadius: Radius.xl, backgroundColor: Colors.surface },
  choice: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.md, padding: Spacing.md },
  avatar: { width: 48, height: 48, borderRadius: Radius.lg, alignItems: 'center', justifyContent: 'center' },
  lines: { flex: 1, alignItems: 'flex-start', gap: Spacing.xs },
  name: { fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text },
  line: { fontSize: FontSize.sm, color: Colors.textSecondary },
  arrow: { width: 32, height: 32, borderRadius: Radius.full, alignItems: 'center', justifyContent: 'center' },
});
