import { useState } from 'react';
import { Animated } from 'react-native';
import type { SavedCredential } from '@/core/savedAccounts';
import { move } from '../motion';
import { getRoleDefinition, type RoleDefinition, STUDENT } from './roles';

const EMPTY = { loginId: '', email: '', password: '', passwordIsNext: false };

/** What is typed into the login's form. `LoginScreen` holds it, so it is still there after the saved accounts were shown. */
export function useLoginForm(roles: RoleDefinition[]) {
  const [role, setRole] = useState(STUDENT);
  const [typed, setTyped] = useState({ ...EMPTY, remember: true });
  const [error, setError] = useState('');
  const [offset] = useState(() => new Animated.Value(0));

  const type = (part: Partial<typeof typed>) => setTyped((before) => ({ ...before, ...part }));

  /** Chooses a role and empties the form, since each role signs in with a different kind of name. "Remember me" stays as it is. */
  function select(next: RoleDefinition) {
    setRole(next);
    type(EMPTY);
    setError('');
  }
  /** Fills the form with a saved account, so that only the password is missing. */
  function askPassword({ source, email, uniqueId }: SavedCredential) {
    // Only administrators sign in with an e-mail address (`buildPayload`).
    select(getRoleDefinition(email ? 'Admin' : source));
    type({ email: email ?? '', loginId: uniqueId ?? '', passwordIsNext: true });
  }
  const first = roles[0];
  if (first && !roles.includes(role)) {
    select(first);
    // Whoever has chosen a saved account must hear why it is no longer in the form.
    if (typed.loginId || typed.email) setError(`Your school has switched off the login for the role ${role.label}.`);
  }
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
