/*
 * Shows the login form: the school's hero, the role chips, the fields, the button and an error
 * banner. What is typed, the selected role and the error live in the form object from the parent;
 * each edit goes there through form.type and comes back as new props. The school object decides
 * which roles can be picked and whether the fields can be edited. Only the password's visibility
 * and the entrance animation are kept here. The entrance starts on mount, is put off by a touch
 * and stops on unmount.
 */
import { StatusBar } from 'expo-status-bar';
import Check from 'lucide-react-native/icons/check';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import IdCard from 'lucide-react-native/icons/id-card';
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { Animated, KeyboardAvoidingView, StyleSheet, type TextInput, type TextInputProps, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNow } from '@/core/clock';
import { Button, type Icon, IconButton } from '@/ui/Button';
import { Card, EmptyCard } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Placeholder } from '@/ui/Placeholder';
import { Press } from '@/ui/Press';
import { AT_TOP } from '@/ui/pageEnd';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Shadow, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { move, native } from '../motion';
import { SignInField } from '../SignInField';
import { Hero } from './Hero';
import { RoleChips } from './RoleChips';
import type { RoleDefinition } from './roles';
import { SignInButton } from './SignInButton';
import type { LoginForm } from './useLoginForm';
import type { LoginSchool } from './useLoginSchool';

/** The field for the name of an account. It differs from role to role. */
type Identifier = TextInputProps & { field: 'email' | 'loginId'; label: string; icon: Icon };
/**
 * Serves each role that has no entry in IDENTIFIERS, such as Teacher or Staff.
 */
const ANY_ID: Identifier = {
  field: 'loginId',
  label: 'Phone / Existing / Custom ID',
  icon: IdCard,
  placeholder: 'Enter your phone or login ID',
  autoComplete: 'username',
};
/**
 * The student entry spreads ANY_ID first and then replaces its label and placeholder, so it keeps
 * the loginId field, the icon and the autocomplete. In the other order the general texts would
 * win.
 */
const IDENTIFIERS: Partial<Record<RoleDefinition['value'], Identifier>> = {
  Admin: {
    field: 'email',
    label: 'Email Address',
    icon: Mail,
    placeholder: 'Enter your email',
    keyboardType: 'email-address',
    autoComplete: 'email',
  },
  Student: {
    ...ANY_ID,
    label: 'EMIS / Student / Registration / Custom ID',
    placeholder: 'Enter your student login ID',
  },
};

/** How long a touch stops the entrance. */
const HELD = 400;

/**
 * The form's entrance: the hero sinks into its place, and the card rises. A touch stops both for a moment, or the button would move away
 * from under the finger.
 */
function createEntrance() {
  // Hero and card run from 0 to 1 and serve as opacity. The card's height has a value of its own,
  // rise, because a spring drives it from 60 to 0 while its opacity follows a plain move.
  const hero = new Animated.Value(0);
  const card = new Animated.Value(0);
  const rise = new Animated.Value(60);
  let running: Animated.CompositeAnimation | undefined;
  // Leaves the values where they are, so a later start carries on from there. An undefined running
  // means that there is nothing left for a touch to hold.
  const stop = () => {
    running?.stop();
    running = undefined;
  };
  // On mount after is 0: the hero starts at once and the card 200 ms later. After a touch it is
  // 400, and both wait those 400 ms together.
  const start = (after = 0) => {
    running = Animated.parallel([
      Animated.sequence([Animated.delay(after), move(hero, 1, 700)]),
      Animated.sequence([
        Animated.delay(after || 200),
        Animated.parallel([
          move(card, 1, 600),
          Animated.spring(rise, { toValue: 0, friction: 8, tension: 40, ...native }),
        ]),
      ]),
    ]);
    // Clears running only after a natural end. The callback also fires with finished false when
    // hold stops the animation, and acting on that could stop the one that hold has just started.
    running.start(({ finished }) => finished && stop());
  };
  // Runs at the start of a touch, before the views inside get it. A further touch during the wait
  // finds running still set and begins the 400 ms anew. Once the entrance has ended, it does
  // nothing.
  const hold = () => {
    if (running) {
      stop();
      start(HELD);
    }
    // False passes the touch on to the field or button under the finger.
    return false;
  };
  // Derives the hero's position from its opacity value, so the two can't drift apart: at 0.5 the
  // hero is half visible and 10 above its place.
  const sink = hero.interpolate({ inputRange: [0, 1], outputRange: [-20, 0] });
  return {
    start,
    stop,
    hold,
    hero: { opacity: hero, transform: [{ translateY: sink }] },
    card: { opacity: card, transform: [{ translateY: rise }] },
  };
}

/**
 * The parent's onSubmit is reached in two ways, from the button and from the keyboard's go key in
 * the password field.
 */
type SignInFormProps = {
  form: LoginForm;
  school: LoginSchool;
  busy: boolean;
  onSubmit: () => unknown;
  /** Undefined while no account is saved. */
  onShowAccounts?: () => void;
};

/**
 * The card sits in two animated views because the entrance moves it vertically and form.offset
 * sideways. In one style, the second transform would replace the first. The banner stands outside
 * the scroll view, so it stays in sight however far the form is scrolled.
 */
export function SignInForm({ form, school, busy, onSubmit, onShowAccounts }: SignInFormProps) {
  const { role, typed, error } = form;
  // Takes field out, since it isn't a property of the input but names the entry of typed to read
  // and write. Going from Admin to Teacher switches from typed.email to typed.loginId, so neither
  // text overwrites the other.
  const { field, ...identifier } = IDENTIFIERS[role.value] ?? ANY_ID;
  // No roles can mean two things. While the school is undecided, the placeholder shows; after
  // that, the notice that login is disabled. With a single role there is nothing to choose, so the
  // chips appear from two on.
  const enabled = school.roles.length > 0;
  const [visible, setVisible] = useState(false);
  // Lets the next key of the first field move the focus here. That field's submitBehavior keeps it
  // from losing focus by itself, so the keyboard doesn't close in between.
  const password = useRef<ComponentRef<typeof TextInput>>(null);
  // Passes the function itself, so React calls it once and the same values last as long as the
  // form. The effect below depends on that: a new object on each render would restart the entrance
  // each time.
  const [entrance] = useState(createEntrance);
  useEffect(() => {
    entrance.start();
    return entrance.stop;
  }, [entrance]);
  const { bottom } = useSafeAreaInsets();
  const year = useNow().getFullYear();

  return (
    <KeyboardAvoidingView
      behavior="padding"
      onStartShouldSetResponderCapture={entrance.hold}
      style={{ flex: 1, backgroundColor: Colors.background }}
    >
      <StatusBar style="light" />
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + Spacing.lg }}>
        <Animated.View style={entrance.hero}>
          <Hero school={school} />
        </Animated.View>
        <Animated.View style={entrance.card}>
          <Animated.View style={{ transform: [{ translateX: form.offset }] }}>
            <Card style={styles.card}>
              {school.roles.length > 1 ? (
                <RoleChips roles={school.roles} selected={role} onSelect={form.select} />
              ) : null}
              {school.undecided ? (
                <View style={{ height: 96 }}>
                  <Placeholder text="Asking the school who may sign in…" color={role.color} />
                </View>
              ) : null}
              {enabled || school.undecided ? null : (
                <EmptyCard
                  icon={Lock}
                  title="Login is disabled"
                  text="No account role is currently enabled for this mobile app."
                />
              )}
              <SignInField
                {...identifier}
                color={role.color}
                value={typed[field]}
                onChangeText={(text) => form.type({ [field]: text })}
                editable={enabled}
                autoCapitalize="none"
                returnKeyType="next"
                submitBehavior="submit"
                onSubmitEditing={() => password.current?.focus()}
              />
              <SignInField
                ref={password}
                label="Password"
                icon={Lock}
                color={role.color}
                placeholder="Enter your password"
                value={typed.password}
                onChangeText={(text) => form.type({ password: text })}
                editable={enabled}
                secureTextEntry={!visible}
                autoFocus={typed.passwordIsNext}
                autoCapitalize="none"
                autoComplete="current-password"
                returnKeyType="go"
                onSubmitEditing={onSubmit}
              >
                <IconButton
                  label={visible ? 'Hide password' : 'Show password'}
                  icon={visible ? EyeOff : Eye}
                  onPress={() => setVisible(!visible)}
                  style={{ minWidth: 44, minHeight: 44, marginLeft: -Spacing.sm }}
                />
              </SignInField>
              <Press
                role="checkbox"
                aria-label="Remember me"
                aria-checked={typed.remember}
                disabled={!enabled}
                onPress={() => form.type({ remember: !typed.remember })}
                style={styles.remember}
              >
                <View style={[styles.box, typed.remember && { borderColor: role.color }]}>
                  {typed.remember ? <Check size={16} strokeWidth={3} color={role.color} /> : null}
                </View>
                <Words quiet>Remember me</Words>
              </Press>
              <SignInButton role={role} busy={busy} disabled={!enabled} onPress={onSubmit} />
              {onShowAccounts ? (
                <Button label="Switch to saved accounts" look="plain" onPress={onShowAccounts} />
              ) : null}
            </Card>
          </Animated.View>
        </Animated.View>
        <Words size="sm" quiet centred style={{ marginTop: Spacing.lg }}>
          © {year} Kelvra School
        </Words>
      </ScrollView>
      {error ? (
        <View role="alert" aria-live="assertive" style={[AT_TOP, styles.banner]}>
          <IconWords icon={CircleAlert} color={Tones.red.ink}>
            {error}
          </IconWords>
        </View>
      ) : null}
    </KeyboardAvoidingView>
  );
}

/**
 * The card's negative top margin pulls it up over the lower edge of the hero.
 */
const styles = StyleSheet.create({
  card: {
    ...Shadow.lg,
    gap: Spacing.md,
    marginTop: -Spacing['2xl'],
    marginHorizontal: Spacing.base,
    padding: Spacing.lg,
    borderRadius: Radius['2xl'],
  },
  // What lies under the banner can still be pressed.
  banner: {
    ...Shadow.md,
    padding: Spacing.md,
    borderRadius: Radius.md,
    backgroundColor: Colors.errorLight,
    pointerEvents: 'none',
  },
  remember: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: Spacing.sm, minHeight: 44 },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 6,
    borderColor: Colors.textTertiary,
  },
});
