import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { type Credentials, type School, type SignInResult, useAuth } from '@/core/auth';
import { startAgainAt, takePlaceOf } from '@/core/place';
import { hasHome, homeRoute } from '@/core/roles';
import { accountKey, type SavedCredential } from '@/core/savedAccounts';
import type { UserRecord } from '@/core/tokens';
import { explain } from '@/data/ask';
import { signInEnds } from '@/data/signIn';
import { takeLink } from '@/platform/address';
import { authenticateBiometric, isBiometricSupported } from '@/platform/biometrics';
import { pause } from '@/platform/turns';
import { confirm, tell } from '@/ui/dialogs';
import { useAlone } from '@/ui/useAlone';
import { getBiometricEnabled } from './biometricFlags';
import { buildPayload } from './payload';
import type { Biometrics } from './useBiometrics';
import type { LoginForm } from './useLoginForm';
import type { LoginSchool } from './useLoginSchool';

/** What is sent, and whether the account is saved on this phone. */
type Request = { payload: Credentials; remember: boolean };
type Attempt = Request & { result: SignInResult | null };
/** What a way into the app does after an attempt. */
type Way = {
  /** Offers to ask for a fingerprint or a face next time, if the account is saved. */
  offersBiometrics?: boolean;
  onRefused: () => unknown;
  onFailed: (error: Error) => unknown;
};

function navigateTo({ id, role }: UserRecord) {
  startAgainAt(homeRoute(role));
  const link = takeLink();
  const place = takePlaceOf(id) ?? link;
  if (place && hasHome(role)) router.push(place as Href);
}

const CHANGED = ['Login Failed', 'Credentials may have changed.'] as const;
const tellFailure = (fallback: string) => (error: Error) => tell('Error', explain(error, fallback));

/** The four ways into the app: the form, a saved account, a saved account with biometrics, and the choice of a school. */
export function useSignIn(school: LoginSchool, biometrics: Biometrics, form: LoginForm) {
  const { login, loginLoading, removeSavedCredential } = useAuth();
  const [alone, busy] = useAlone();
  const [pending, setPending] = useState<Request | null>(null);
  const [schools, setSchools] = useState<School[]>([]);

  function pauseForSchoolSelection(request: Request, result: { schools: School[] }) {
    setPending(request);
    setSchools(result.schools);
  }
  function cancelSchoolSelection() {
    setPending(null);
    setSchools([]);
  }

  async function offerBiometrics(payload: Credentials, name: string) {
    const key = accountKey(payload);
    if (key && (await isBiometricSupported()) && !(await getBiometricEnabled(key)))
      await biometrics.promptBiometricSetup(name, key);
  }

  /** Acts on the outcome of an attempt, which is null if the person has stopped it. Gives true if it has led into the app. */
  async function finish(attempt: Promise<Attempt | null>, { offersBiometrics, onRefused }: Way) {
    const tried = await attempt;
    if (!tried) return false;
    const { payload, remember, result } = tried;
    if (!result) {
      onRefused();
      return false;
    }
    if (result.requiresSchoolSelection) {
      pauseForSchoolSelection({ payload, remember }, result);
      return false;
    }
    const { user } = result;
    if (offersBiometrics && remember) await offerBiometrics(payload, user.name || 'your account').catch(() => {});
    await pause(100);
    navigateTo(user);
    return hasHome(user.role);
  }

  const signIn = (attempt: () => Promise<Attempt | null>, way: Way) =>
    alone(async () => {
      const done = await finish(attempt(), way).catch((error: Error) => {
        console.warn('Sign-in failed:', error.message);
        way.onFailed(error);
      });
      // The buttons stay off until this sign-in ends, so that nobody can begin another one while the home opens.
      if (done) await signInEnds();
    });

  const send = async (payload: Credentials, remember: boolean): Promise<Attempt> => ({
    payload,
    remember,
    result: await login(payload, remember),
  });
  const sendHere = (payload: Credentials, remember: boolean) =>
    send(school.domainSchoolId ? { ...payload, schoolId: school.domainSchoolId } : payload, remember);

  function handleLoginPress() {
    const { value: source } = form.role;
    const { loginId, email, password, remember } = form.typed;
    const identifier = source === 'Admin' ? email : loginId;
    // An open keyboard would push the message about the outcome out of sight.
    Keyboard.dismiss();
    form.clearError();
    if (!school.roles.length) return form.showError('Login is currently disabled for this app.');
    if (!identifier.trim() || !password.trim()) return form.showError('Please fill in all fields');

    const build = () =>
      buildPayload({ password, source, email, uniqueId: loginId }).catch((cause) => {
        throw new Error('Login failed. Could not read device info.', { cause });
      });
    return signIn(async () => sendHere(await build(), remember), {
      offersBiometrics: true,
      onRefused: () => form.showError('Invalid credentials. Please try again.'),
      onFailed: (error) => form.showError(explain(error, 'Login failed. Check your connection and try again.')),
    });
  }

  const doSavedLogin = async (account: SavedCredential) => sendHere(await buildPayload(account), true);

  async function offerRemoval(account: SavedCredential) {
    if (await confirm(...CHANGED, 'Remove Account', { no: 'OK', destructive: true }))
      await removeSavedCredential(accountKey(account));
  }

  const handleSavedLogin = (account: SavedCredential) =>
    signIn(() => doSavedLogin(account), {
      offersBiometrics: true,
      onRefused: () => offerRemoval(account),
      onFailed: tellFailure('Login failed'),
    });

  async function passGuard(account: SavedCredential, supported: boolean) {
    if (await authenticateBiometric(`Sign in as ${account.name || 'user'}`)) return true;
    // The phone has shown its own dialog, which has told the person why it failed.
    if (supported) return false;
    throw new Error(
      "This account opens with a fingerprint or a face, and this phone can't check one now. Please sign in with your password.",
    );
  }

  const handleBiometricLogin = (account: SavedCredential, supported: boolean) =>
    signIn(async () => ((await passGuard(account, supported)) ? doSavedLogin(account) : null), {
      onRefused: () => offerRemoval(account),
      onFailed: tellFailure('Biometric login failed'),
    });

  /**
   * Signs in with a saved account. If the account is protected by biometrics, they are needed even on a phone that can't check them any
   * more. If the store can't tell whether it is protected, nobody is signed in.
   */
  async function handleAccountPress(account: SavedCredential) {
    return Promise.all([isBiometricSupported(), getBiometricEnabled(accountKey(account))]).then(
      ([supported, guarded]) => (guarded ? handleBiometricLogin(account, supported) : handleSavedLogin(account)),
      tellFailure('Login failed'),
    );
  }

  const completeSchoolSelection = ({ schoolId }: School) =>
    pending &&
    signIn(() => send({ ...pending.payload, schoolId }, pending.remember), {
      onRefused: () => {
        cancelSchoolSelection();
        return tell(...CHANGED);
      },
      onFailed: tellFailure('Login failed'),
    });

  return {
    busy: busy || loginLoading,
    schools,
    handleLoginPress,
    handleAccountPress,
    completeSchoolSelection,
    cancelSchoolSelection,
  };
}
