import { useState } from 'react';
import { Animated } from 'react-native';
import type { SavedCredential } from '@/core/savedAccounts';
import { move } from '../motion';
import { getRoleDefinition, type RoleDefinition, STUDENT } from './roles';

const EMPTY = { loginId: '', email: '', password: '', passwordIsNext: false };

/** What stands in the form. It outlives the views that take the form's place for a while. */
export function useLoginForm(roles: RoleDefinition[]) {
  const [role, setRole] = useState(STUDENT);
  const [typed, setTyped] = useState({ ...EMPTY, remember: true });
  const [error, setError] = useState('');
  const [offset] = useState(() => new Animated.Value(0));

  const type = (part: Partial<typeof typed>) => setTyped((before) => ({ ...before, ...part }));

  /** Another role has another name to sign in with. Whether the phone is shared stays as it was said. */
  function select(next: RoleDefinition) {
    setRole(next);
    type(EMPTY);
    setError('');
  }
  /** An account that was chosen lacks only its password. */
  function askPassword({ source, email, uniqueId }: SavedCredential) {
    // As in what is sent to sign in, only administrators have an e-mail address here.
    select(getRoleDefinition(email ? 'Admin' : source));
    type({ email: email ?? '', loginId: uniqueId ?? '', passwordIsNext: true });
  }
  const first = roles[0];
  if (first && !roles.includes(role)) select(first);
  if (!first && error) setError('');

  /** Shows a message for four seconds and shakes the form. */
  function showError(message: string) {
    setError(message);
    setTimeout(() => setError(''), 4000);
    Animated.sequence([10, -10, 8, -8, 0].map((to) => move(offset, to, 60))).start();
  }

  return {
    role,
    typed,
    error,
    offset,
    select,
    askPassword,
    type,
    showError,
    clearError: () => setError(''),
  };
}

export type LoginForm = ReturnType<typeof useLoginForm>;
