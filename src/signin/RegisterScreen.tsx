import { router } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { Image, KeyboardAvoidingView, ScrollView, StyleSheet, Text, type TextInputProps, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import { useAuth } from '@/core/auth';
import { startAgainAt } from '@/core/place';
import { Button, type Icon } from '@/ui/Button';
import { explain } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { Field } from './Field';

/** Brands are not among the line icons. */
const Google: Icon = ({ size, color }) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" stroke={color} strokeWidth={4}>
    <Path d="M18.4 5.6A9 9 0 1 0 21 12H12" />
  </Svg>
);
const EMPTY = { name: '', email: '', password: '', confirmPassword: '' };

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

export function RegisterScreen() {
  const { register, registerLoading, registerError } = useAuth();
  const [form, setForm] = useState(EMPTY);
  const { top, bottom } = useSafeAreaInsets();

  async function submit() {
    const { name, email, password, confirmPassword } = form;
    if (password !== confirmPassword) return void tell('Error', 'Passwords do not match');
    const user = await register(email, password, name).catch(() => null);
    if (user) startAgainAt('/(tabs)');
    else tell('Error', 'Registration failed. Please try again.');
  }

  return (
    <KeyboardAvoidingView behavior="padding" style={{ flex: 1, backgroundColor: Colors.surface }}>
      <StatusBar style="dark" />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.page, { paddingTop: top + Spacing.xl, paddingBottom: bottom + Spacing.xl }]}
      >
        <Image source={require('../../assets/icon.png')} alt="Kelvra School" style={styles.icon} />
        <View style={styles.heading}>
          <Text role="heading" style={styles.title}>
            Create Account
          </Text>
          <Text style={styles.text}>Join us to get started</Text>
        </View>
        {FIELDS.map(({ name, ...field }) => (
          <Field
            key={name}
            {...field}
            color={Colors.primary}
            value={form[name]}
            onChangeText={(text) => setForm((before) => ({ ...before, [name]: text }))}
          />
        ))}
        <Button label="Register" busyLabel="Creating Account..." disabled={registerLoading} onPress={submit} />
        {registerError ? (
          <Text role="alert" style={styles.error}>
            {explain(registerError)}
          </Text>
        ) : null}
        <View style={styles.divider}>
          <View style={styles.rule} />
          <Text style={styles.text}>OR</Text>
          <View style={styles.rule} />
        </View>
        <Button
          label="Continue with Google"
          icon={Google}
          look="outlined"
          color={Colors.text}
          disabled
          onPress={() => {}}
        />
        <View style={styles.signIn}>
          <Text style={styles.text}>Already have an account? </Text>
          <Button
            label="Sign In"
            look="plain"
            onPress={() => router.push('/auth/login')}
            style={{ paddingHorizontal: 0 }}
          />
        </View>
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', gap: Spacing.md, paddingHorizontal: Spacing.xl },
  icon: { alignSelf: 'center', width: 100, height: 100, borderRadius: Radius['2xl'] },
  heading: { gap: Spacing.xs, marginBottom: Spacing.sm },
  title: { fontSize: FontSize['3xl'], fontWeight: FontWeight.bold, textAlign: 'center', color: Colors.text },
  text: { fontSize: FontSize.base, textAlign: 'center', color: Colors.textSecondary },
  error: { fontSize: FontSize.base, textAlign: 'center', color: '#B91C1C' },
  divider: { flexDirection: 'row', alignItems: 'center', gap: Spacing.md },
  rule: { flex: 1, height: 1, backgroundColor: Colors.border },
  signIn: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
});
