/*
 * Draws the coloured top of the login: circles in the background, then the school's logo, name and
 * a fixed line of text. Where the app is built with a landing page, a button in the corner starts
 * the app again at that page. It holds no state and takes the school from its caller.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DISPLAY_LANDING } from '@/core/config';
import { startAgainAt } from '@/core/place';
import { Button } from '@/ui/Button';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { Circles } from '../Circles';
import { SchoolLogo } from '../SchoolLogo';
import { GROUND_GRADIENT } from './palette';
import type { LoginSchool } from './useLoginSchool';

/** The top of the login, with the school's logo and name. */
export function Hero({ school }: { school: LoginSchool }) {
  // Needed twice: the padding moves the logo below the status bar, but the absolutely placed
  // button ignores padding and has to add the inset itself.
  const { top } = useSafeAreaInsets();
  return (
    <LinearGradient
      {...GROUND_GRADIENT}
      style={{
        alignItems: 'center',
        gap: Spacing.xs,
        paddingTop: top + Spacing.xl,
        paddingHorizontal: Spacing.xl,
        paddingBottom: Spacing['3xl'],
        borderBottomLeftRadius: 32,
        borderBottomRightRadius: 32,
        overflow: 'hidden',
      }}
    >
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
      <Words centred heading size="2xl" bold style={{ marginTop: Spacing.sm }} color={Colors.textOnPrimary}>
        {school.name}
      </Words>
      <Words centred color={Colors.textOnPrimary}>
        Your gateway to smarter school management
      </Words>
    </LinearGradient>
  );
}

/**
 * The negative offsets push each circle partly over an edge, where the gradient's hidden overflow
 * cuts it off.
 */
const CIRCLES = [
  { size: 220, top: -80, right: -70 },
  { size: 140, bottom: -40, left: -50 },
];
