import { useNavigation } from 'expo-router';
import Eye from 'lucide-react-native/icons/eye';
import Lock from 'lucide-react-native/icons/lock';
import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { type Texts, useTexts } from '@/core/translations';
import { Button, IconButton } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { usePalette } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { CHANGE_PASSWORD } from '../documents';
import { useGoBack } from '../useGoBack';

const SHORTEST = 6;

/** What is wrong with the entries, if anything. */
function fault(current: string, next: string, again: string): keyof Texts | undefined {
  if (!current || !next || !again) return 'fillAllFields';
  if (next.length < SHORTEST) return 'passwordTooShort';
  if (next !== again) return 'passwordMismatch';
  if (next === current) return 'passwordSame';
}

export function PasswordForm() {
  const texts = useTexts();
  const colors = usePalette();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const [send] = useSend(CHANGE_PASSWORD, { refused: [texts.error, texts.error] });
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [again, setAgain] = useState('');

  async function submit() {
    const wrong = fault(current, next, again);
    if (wrong) return void tell(texts.error, texts[wrong]);
    const changed = await send({ input: { oldPassword: current, newPassword: next } }, { refresh: 'none' });
    // Who has left the form while it was being sent stays where they are.
    if (changed) tell(texts.success, texts.passwordChanged).then(() => navigation.isFocused() && goBack());
  }

  return (
    <>
      <Section small title={texts.updatePassword}>
        <Card framed style={{ gap: 0, padding: 0, overflow: 'hidden' }}>
          <PasswordField label={texts.currentPassword} value={current} onChange={setCurrent} />
          <PasswordField label={texts.newPassword} value={next} onChange={setNext} isNew />
          <PasswordField label={texts.confirmPassword} value={again} onChange={setAgain} isNew />
        </Card>
      </Section>
      <Card framed style={{ gap: Spacing.xs, padding: Spacing.base }}>
        <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: colors.text }}>
          {texts.passwordRequirements}
        </Text>
        {[texts.passwordRuleLength, texts.passwordRuleDifferent].map((rule) => (
          <Text key={rule} style={{ fontSize: FontSize.base, color: colors.secondaryText }}>{`• ${rule}`}</Text>
        ))}
      </Card>
      <Button label={texts.savePassword} onPress={submit} style={{ minHeight: 52 }} />
    </>
  );
}

type PasswordFieldProps = { label: string; value: string; onChange: (text: string) => void; isNew?: boolean };

function PasswordField({ label, value, onChange, isNew }: PasswordFieldProps) {
  const colors = usePalette();
  const [shown, setShown] = useState(false);
  return (
    <View style={{ gap: Spacing.sm, padding: Spacing.base }}>
      <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.medium, color: colors.text }}>{label}</Text>
      <View>
        <TextInput
          aria-label={label}
          value={value}
          onChangeText={onChange}
          secureTextEntry={!shown}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete={isNew ? 'new-password' : 'current-password'}
          style={{
            minHeight: 48,
            paddingLeft: Spacing.md,
            paddingRight: 48,
            borderWidth: 1,
            borderRadius: Radius.md,
            borderColor: colors.border,
            fontSize: FontSize.md,
            color: colors.text,
            backgroundColor: colors.surfaceAlt,
          }}
        />
        <IconButton
          label={shown ? 'Hide password' : 'Show password'}
          icon={shown ? Eye : Lock}
          size={18}
          color={colors.muted}
          onPress={() => setShown(!shown)}
          style={{ position: 'absolute', top: 6, right: 6 }}
        />
      </View>
    </View>
  );
}
