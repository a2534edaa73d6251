import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import Lock from 'lucide-react-native/icons/lock';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { type Texts, useTexts } from '@/core/translations';
import { isRefused, type Outcome, report, useChange } from '@/data/send';
import { createPersonal } from '@/data/signIn';
import { Button, type Icon, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { usePalette } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { CHANGE_PASSWORD } from './documents';
import { useGoBack } from './headers/useGoBack';

const SHORTEST = 6;

/** True while a change of the password is on its way or has got no answer. The new password may then be valid already. */
const useUnanswered = createPersonal(() => false);

/** The name of the text that says what is wrong with the entries; nothing if they are fine. */
function fault(current: string, next: string, again: string): keyof Texts | undefined {
  if (!current || !next || !again) return 'fillAllFields';
  if (next.length < SHORTEST) return 'passwordTooShort';
  if (next !== again) return 'passwordMismatch';
  if (next === current) return 'passwordSame';
}

/** Replaces texts of the settings on a role's own password screen, and adds some that the settings don't have. */
export type PasswordTexts = Partial<Texts> & {
  /** Shown in the three fields while they are empty. */
  placeholders?: readonly string[];
  /** The message when the server refuses the change without a reason. */
  refused?: string;
};

type PasswordFormProps = {
  texts?: PasswordTexts;
  /** Shown above the fields in place of a title. */
  introduction?: ReactNode;
  /** Puts the introduction, the fields and the requirements into one card. */
  together?: boolean;
  /** Shown before each requirement in place of a dot. */
  mark?: ReactNode;
  color?: string;
};

export function PasswordForm({ texts: own, introduction, together, mark, color }: PasswordFormProps) {
  const texts = { ...useTexts(), ...own };
  const goBack = useGoBack();
  const change = useChange(CHANGE_PASSWORD);
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [again, setAgain] = useState('');

  async function submit() {
    const wrong = fault(current, next, again);
    if (wrong) return void tell(texts.error, texts[wrong]);
    const wasUnanswered = useUnanswered.getState();
    useUnanswered.setState(true, true);
    const fate = await change({ input: { oldPassword: current, newPassword: next } });
    const unsure = [texts.notConfirmed, texts.passwordUnsure] as const;
    const words: Outcome = {
      refused: [texts.error, texts.refused ?? texts.error],
      failed: fate.unsent ? undefined : [...unsure, 'always'],
      errors: 'refused',
    };
    const refused = isRefused(fate, words);
    const isUnchanged = !wasUnanswered && (refused || fate.unsent);
    if (fate.done || isUnchanged) useUnanswered.setState(false, true);
    if (report(fate, words)) tell(texts.success, texts.passwordChanged).then(goBack);
    // The school may have refused the current password because the earlier change has reached it.
    else if (refused && wasUnanswered) tell(...unsure);
  }

  const entries = [
    { label: texts.currentPassword, value: current, onChange: setCurrent },
    { label: texts.newPassword, value: next, onChange: setNext, isNew: true },
    { label: texts.confirmPassword, value: again, onChange: setAgain, isNew: true },
  ].map((entry, at) => (
    <PasswordField
      key={entry.label}
      {...entry}
      {...(own && { icons: [Eye, EyeOff] })}
      placeholder={texts.placeholders?.[at]}
    />
  ));
  const requirements = (
    <View style={{ gap: Spacing.xs }}>
      <Words strong>{texts.passwordRequirements}</Words>
      {[texts.passwordRuleLength, texts.passwordRuleDifferent].map((rule) => (
        <Line key={rule}>
          {mark}
          <Words quiet>{mark ? rule : `• ${rule}`}</Words>
        </Line>
      ))}
    </View>
  );
  const fields = (
    <Card framed style={{ gap: Spacing.base }}>
      {together ? introduction : null}
      {entries}
      {together ? requirements : null}
    </Card>
  );
  return (
    <>
      {together ? null : introduction}
      {introduction ? (
        fields
      ) : (
        <Section small title={texts.updatePassword}>
          {fields}
        </Section>
      )}
      {together ? null : <Card framed>{requirements}</Card>}
      <Button label={texts.savePassword} color={color} onPress={submit} style={{ minHeight: 52 }} />
    </>
  );
}

type PasswordFieldProps = {
  label: string;
  placeholder?: string;
  value: string;
  onChange: (text: string) => void;
  isNew?: boolean;
  /** The icons of the button that shows the password: first while it is hidden, then while it can be read. */
  icons?: readonly [Icon, Icon];
};

function PasswordField({ label, placeholder, value, onChange, isNew, icons = [Lock, Eye] }: PasswordFieldProps) {
  const { muted, surfaceAlt } = usePalette();
  const [shown, setShown] = useState(false);
  return (
    <Field
      label={label}
      placeholder={placeholder}
      value={value}
      onChangeText={onChange}
      secureTextEntry={!shown}
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete={isNew ? 'new-password' : 'current-password'}
      frame={{ paddingRight: 6, backgroundColor: surfaceAlt }}
    >
      <IconButton
        label={`${shown ? 'Hide' : 'Show'} ${label}`}
        icon={icons[shown ? 1 : 0]}
        size={18}
        color={muted}
        onPress={() => setShown(!shown)}
      />
    </Field>
  );
}
