/*
 * Shows the form for a new account and sends it through register from useAuth. The inputs are
 * built from FIELDS and write into one form object, which submit reads when the button is pressed.
 * A success leads to the home of the new account's role. A failure leaves the form filled and
 * opens a dialog, whose words depend on whether the server is known to have refused or may have
 * created the account without its answer arriving.
 */
import type { ErrorLike } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { router } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { Image, KeyboardAvoidingView, StyleSheet, type TextInputProps, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import { useAuth } from '@/core/auth';
import { startAgainAt } from '@/core/place';
import { homeRoute } from '@/core/roles';
import { explain } from '@/data/ask';
import { line } from '@/data/line';
import { Button, type Icon } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { PageTitle } from '@/ui/PageTitle';
import { ScrollView } from '@/ui/scrolling';
import { latinDigits } from '@/ui/text';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SignInField } from './SignInField';

/** Google's sign, since the app's icons have no brands. */
const Google: Icon = ({ size, color }) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" stroke={color} strokeWidth={4}>
    <Path d="M18.4 5.6A9 9 0 1 0 21 12H12" />
  </Svg>
);
/**
 * Told when the outcome is unknown. Registering again at once could meet an account that already
 * exists.
 */
const NO_ANSWER =
  'No answer came. Your account may be there all the same: please try to sign in before you register again.';
/**
 * Its keys are also the names allowed in FIELDS, so an input without a place in the form does not
 * compile.
 */
const EMPTY = { name: '', email: '', password: '', confirmPassword: '' };

/**
 * In the order shown. The name ties an input to its value in the form and is taken out before the
 * rest is passed to SignInField.
 */
const FIELDS: (TextInputProps & { name: keyof typeof EMPTY; label: string; icon: Icon })[] = [
  { name: 'name', label: 'Full Name', icon: User, autoCapitalize: 'words', autoComplete: 'name' },
  {
    name: 'email',
    label: 'Email',
    icon: Mail,
    autoCapitalize: 'none',
    autoComplete: 'email',
    keyboardType: 'email-address',
  },
  { name: 'password', label: 'Password', icon: Lock, secureTextEntry: true, autoComplete: 'new-password' },
  {
    name: 'confirmPassword',
    label: 'Confirm Password',
    icon: Lock,
    secureTextEntry: true,
    autoComplete: 'new-password',
  },
];

/**
 * While registerLoading is set the button is disabled, which prevents a second account request. A
 * registerError is also explained below the button and stays there after the dialog is closed.
 */
export function RegisterScreen() {
  const { register, registerLoading, registerError } = useAuth();
  const [form, setForm] = useState(EMPTY);
  const { top, bottom } = useSafeAreaInsets();

  // Does not throw when register fails: the rejection is caught and handled as a value, next to
  // the successful answer.
  async function submit() {
    const { name, email, password, confirmPassword } = form;
    // Checked on the phone first, so a mistyped password sends no request.
    if (password !== confirmPassword) return void tell('Error', 'Passwords do not match');
    // The email goes through latinDigits and loses its outer spaces; password and name are sent as
    // typed. The catch turns a failure into the answer, to be told apart below.
    const answer = await register(latinDigits(email).trim(), password, name).catch((error: ErrorLike) => error);
    // Only an account has an id, so this separates success from a caught error.
    if (answer && 'id' in answer) return startAgainAt(homeRoute(answer.role));
    // CombinedGraphQLErrors means the server did reply, so a refusal is certain. Any other error
    // leaves the outcome open unless line.isCut is set. An empty answer is no lost one either and
    // gets the plain failure message.
    const isLost = answer && !CombinedGraphQLErrors.is(answer) && !line.isCut;
    void (isLost ? tell('Not confirmed', NO_ANSWER) : tell('Error', 'Registration failed. Please try again.'));
  }

  return (
    <KeyboardAvoidingView behavior="padding" style={{ flex: 1, backgroundColor: Colors.surface }}>
      <StatusBar style="dark" />
      <ScrollView
        contentContainerStyle={[styles.page, { paddingTop: top + Spacing.xl, paddingBottom: bottom + Spacing.xl }]}
      >
        <Image source={require('../../assets/icon.png')} alt="Kelvra School" style={styles.icon} />
        <View style={{ gap: Spacing.xs, marginBottom: Spacing.sm }}>
          <PageTitle size="3xl" bold centred>
            Create Account
          </PageTitle>
          <Words quiet centred>
            Join us to get started
          </Words>
        </View>
        {FIELDS.map(({ name, ...field }) => (
          <SignInField
            key={name}
            {...field}
            color={Colors.primary}
            value={form[name]}
            onChangeText={(text) => setForm((before) => ({ ...before, [name]: text }))}
          />
        ))}
        <Button label="Register" busyLabel="Creating Account..." disabled={registerLoading} onPress={submit} />
        {registerError ? <FailureLine text={explain(registerError)} /> : null}
        <Line gap="md">
          <View style={styles.rule} />
          <Words quiet>OR</Words>
          <View style={styles.rule} />
        </Line>
        <Button
          label="Continue with Google"
          icon={Google}
          look="outlined"
          color={Colors.text}
          disabled
          onPress={() => {}}
        />
        <Line wrap style={{ justifyContent: 'center', gap: 0 }}>
          <Words quiet>Already have an account? </Words>
          <Button
            label="Sign In"
            look="plain"
            onPress={() => router.push('/auth/login')}
            style={{ paddingHorizontal: 0 }}
          />
        </Line>
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', gap: Spacing.md, paddingHorizontal: Spacing.xl },
  icon: { alignSelf: 'center', width: 100, height: 100, borderRadius: Radius['2xl'] },
  rule: { flex: 1, height: 1, backgroundColor: Colors.border },
});
