/*
 * Draws the button that submits the login, in the gradient of the selected role. The parent
 * decides through busy and disabled whether it can be pressed, and either one also fades it. While
 * busy, the text changes and a spinner takes the place of the arrow. The only state of its own is
 * the scale, which makes the button dip when pressed.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import { useState } from 'react';
import { ActivityIndicator, Animated, StyleSheet, View } from 'react-native';
import { Press } from '@/ui/Press';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { move } from '../motion';
import type { RoleDefinition } from './roles';

type SignInButtonProps = { role: RoleDefinition; busy: boolean; disabled: boolean; onPress: () => unknown };

export function SignInButton({ role, busy, disabled, onPress }: SignInButtonProps) {
  // The function form creates the value on the first render only. A new value on a later render
  // would cut the view off from a running animation.
  const [scale] = useState(() => new Animated.Value(1));
  const press = () => {
    // Shrinks to 0.95 and then grows back to 1, so the next press starts from full size again. The
    // submit below doesn't wait for this.
    Animated.sequence([0.95, 1].map((size) => move(scale, size, 80))).start();
    onPress();
  };
  return (
    <Animated.View style={{ transform: [{ scale }], opacity: busy || disabled ? 0.65 : 1 }}>
      <Press role="button" aria-label="Sign In" aria-busy={busy} disabled={busy || disabled} onPress={press}>
        <LinearGradient
          colors={role.gradient}
          // The dark colour fills the part behind the text, which could not be read on the bright colour of some roles.
          locations={[0.55, 1]}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={styles.ground}
        >
          <Words centred size="md" bold color={Colors.textOnPrimary}>
            {busy ? 'Signing in…' : 'Sign In'}
          </Words>
          {busy ? (
            <ActivityIndicator size="small" color={Colors.textOnPrimary} />
          ) : (
            <View style={styles.badge}>
              <ArrowRight size={18} color={role.color} />
            </View>
          )}
        </LinearGradient>
      </Press>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  ground: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.md,
    minHeight: 54,
    paddingHorizontal: Spacing.base,
    borderRadius: Radius.lg,
  },
  badge: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.full,
    backgroundColor: Colors.surface,
  },
});
