/*
 * Lets a signed-in person replace their password. The three entries live in the form's state and
 * are checked together on submit; the first fault found is told and nothing is sent. After a
 * successful change the person is told so, and once that message is done the form goes back if it
 * is still in front.
 */
import { useNavigation } from 'expo-router';
import Eye from 'lucide-react-native/icons/eye';
import Lock from 'lucide-react-native/icons/lock';
import { useState } from 'react';
import { type Texts, useTexts } from '@/core/translations';
import { Button, IconButton } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { usePalette } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CHANGE_PASSWORD } from '../documents';
import { useGoBack } from '../useGoBack';

const SHORTEST = 6;

/** What is wrong with the entries, if anything. */
function fault(current: string, next: string, again: string): keyof Texts | undefined {
  // The order decides which fault is told, since only the first one counts. With 'abcde' as the
  // current, new and repeated password, the length of 5 is below 6, so the answer is
  // 'passwordTooShort' and the later test for an unchanged password is not reached.
  if (!current || !next || !again) return 'fillAllFields';
  if (next.length < SHORTEST) return 'passwordTooShort';
  if (next !== again) return 'passwordMismatch';
  if (next === current) return 'passwordSame';
}

export function PasswordForm() {
  const texts = useTexts();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const [send] = useSend(CHANGE_PASSWORD, { refused: [texts.error, texts.error] });
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [again, setAgain] = useState('');

  async function submit() {
    const wrong = fault(current, next, again);
    // `fault` gives a key of the texts, not a sentence, so the message comes out in the language
    // in use. Returning here keeps faulty entries from being sent.
    if (wrong) return void tell(texts.error, texts[wrong]);
    // The repeated entry isn't sent; it serves only for the comparison in `fault`.
    const changed = await send({ input: { oldPassword: current, newPassword: next } }, { refresh: 'none' });
    // Who has left the form while it was being sent stays where they are.
    if (changed) tell(texts.success, texts.passwordChanged).then(() => navigation.isFocused() && goBack());
  }

  return (
    <>
      <Section small title={texts.updatePassword}>
        <Card framed style={{ gap: Spacing.base }}>
          <PasswordField label={texts.currentPassword} value={current} onChange={setCurrent} />
          <PasswordField label={texts.newPassword} value={next} onChange={setNext} isNew />
          <PasswordField label={texts.confirmPassword} value={again} onChange={setAgain} isNew />
        </Card>
      </Section>
      <Card framed style={{ gap: Spacing.xs }}>
        <Words strong>{texts.passwordRequirements}</Words>
        {[texts.passwordRuleLength, texts.passwordRuleDifferent].map((rule) => (
          <Words key={rule} quiet>{`• ${rule}`}</Words>
        ))}
      </Card>
      <Button label={texts.savePassword} onPress={submit} style={{ minHeight: 52 }} />
    </>
  );
}

type PasswordFieldProps = { label: string; value: string; onChange: (text: string) => void; isNew?: boolean };

/**
 * Each field keeps its own `shown`, so uncovering one password leaves the other two hidden.
 * `isNew` tells password managers whether to offer a stored password or a new one.
 */
function PasswordField({ label, value, onChange, isNew }: PasswordFieldProps) {
  const { muted, surfaceAlt } = usePalette();
  const [shown, setShown] = useState(false);
  return (
    <Field
      label={label}
      value={value}
      onChangeText={onChange}
      secureTextEntry={!shown}
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete={isNew ? 'new-password' : 'current-password'}
      frame={{ paddingRight: 6, backgroundColor: surfaceAlt }}
    >
      <IconButton
        label={shown ? 'Hide password' : 'Show password'}
        icon={shown ? Eye : Lock}
        size={18}
        color={muted}
        onPress={() => setShown(!shown)}
      />
    </Field>
  );
}
