import { LinearGradient } from 'expo-linear-gradient';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DISPLAY_LANDING } from '@/core/config';
import { startAgainAt } from '@/core/place';
import { Button } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { Circles } from '../Circles';
import { SchoolLogo } from '../SchoolLogo';
import { GROUND_GRADIENT } from './palette';
import type { LoginSchool } from './useLoginSchool';

/** The school whose login this is. */
export function Hero({ school }: { school: LoginSchool }) {
  const { top } = useSafeAreaInsets();
  return (
    <LinearGradient {...GROUND_GRADIENT} style={[styles.ground, { paddingTop: top + Spacing.xl }]}>
      <Circles places={CIRCLES} />
      {DISPLAY_LANDING ? (
        <Button
          label="Back"
          icon={ArrowLeft}
          look="plain"
          color={Colors.textOnPrimary}
          onPress={() => startAgainAt('/landing')}
          style={{ position: 'absolute', top: top + Spacing.sm, right: Spacing.sm }}
        />
      ) : null}
      <SchoolLogo uri={school.logo} name={school.name} />
      <Text role="heading" style={styles.name}>
        {school.name}
      </Text>
      <Text style={styles.subtitle}>Your gateway to smarter school management</Text>
    </LinearGradient>
  );
}

const CIRCLES = [
  { size: 220, top: -80, right: -70 },
  { size: 140, bottom: -40, left: -50 },
];

const styles = StyleSheet.create({
  ground: {
    alignItems: 'center',
    gap: Spacing.xs,
    paddingHorizontal: Spacing.xl,
    paddingBottom: Spacing['3xl'],
    borderBottomLeftRadius: 32,
    borderBottomRightRadius: 32,
    overflow: 'hidden',
  },
  name: {
    marginTop: Spacing.sm,
    fontSize: FontSize['2xl'],
    fontWeight: FontWeight.extraBold,
    textAlign: 'center',
    color: Colors.textOnPrimary,
  },
  subtitle: { fontSize: FontSize.base, textAlign: 'center', color: Colors.textOnPrimary },
});
