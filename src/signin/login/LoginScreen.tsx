import { StatusBar } from 'expo-status-bar';
import LogOut from 'lucide-react-native/icons/log-out';
import UserX from 'lucide-react-native/icons/user-x';
import { useState } from 'react';
import { View } from 'react-native';
import { useAuth } from '@/core/auth';
import { WayHome } from '@/core/RoleGuard';
import { hasHome, normalizeRoleValue } from '@/core/roles';
import { accountKey, type SavedCredential } from '@/core/savedAccounts';
import { usePageTitle } from '@/platform/usePageTitle';
import { Placeholder } from '@/ui/Placeholder';
import { Colors } from '@/ui/tokens';
import { SchoolLogo } from '../SchoolLogo';
import { GROUND } from './palette';
import { SavedAccounts } from './SavedAccounts';
import { SchoolChoice } from './SchoolChoice';
import { SignInForm } from './SignInForm';
import { useBiometrics } from './useBiometrics';
import { useLoginForm } from './useLoginForm';
import { useLoginSchool } from './useLoginSchool';
import { useSignIn } from './useSignIn';

/** The login. A person who is signed in already is led home, or reads why their role has no home. */
export function LoginScreen() {
  usePageTitle('');
  const { isAuthenticated, userDetails } = useAuth();
  return isAuthenticated && !hasHome(userDetails?.role) ? <WithoutHome /> : <Login />;
}

/** What is wrong with a role, so that the school can correct it. */
function faultOf(role: string | null | undefined) {
  if (!role?.trim()) return 'this account has no role';
  const known = normalizeRoleValue(role);
  return hasHome(known)
    ? `the school has written the role as "${role}" instead of "${known}"`
    : `the app has no screens for the role "${role}"`;
}

/** The page for a person whose role the app doesn't know. Signing in again would not help, so they are told to ask the school. */
function WithoutHome() {
  const { userDetails, logout } = useAuth();
  const name = userDetails?.name?.trim();
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <StatusBar style="dark" />
      <Placeholder
        icon={UserX}
        title="This account can't be used here"
        text={`You are signed in${name ? ` as ${name}` : ''}, but ${faultOf(userDetails?.role)}. Please ask your school to correct the role, or sign out and use another account.`}
        retry="Sign Out"
        retryIcon={LogOut}
        onRetry={logout}
      />
    </View>
  );
}

/** Shows the form, the saved accounts or the choice of a school. It holds the state of all three, so that none loses what was typed. */
function Login() {
  const { isInitializing, isAuthenticated, savedCredentials, removeSavedCredential } = useAuth();
  const accounts = savedCredentials.filter(accountKey);
  const school = useLoginSchool();
  const form = useLoginForm(school.roles);
  const biometrics = useBiometrics(savedCredentials);
  const signIn = useSignIn(school, biometrics, form);

  // The login shows when the app no longer waits for the stored sign-in or the school's roles. Then it stays, since somebody may be typing.
  const [started, start] = useState(false);
  if (!started && !isInitializing && !isAuthenticated && !school.waiting) start(true);

  const [noticed, notice] = useState(savedCredentials);
  const [accountsShown, showAccounts] = useState(accounts.length > 0);
  if (noticed !== savedCredentials) {
    notice(savedCredentials);
    // Show the accounts when they have changed, but not if the change is a sign-in: then the home comes next.
    if (accounts.length && !isAuthenticated) showAccounts(true);
  }

  if (!started)
    return (
      <View style={{ flex: 1, justifyContent: 'center', backgroundColor: GROUND }}>
        <StatusBar style="light" />
        <SchoolLogo uri={school.logo} name={school.name} size={80} />
        {isAuthenticated ? <WayHome /> : null}
      </View>
    );
  if (signIn.schools.length)
    return (
      <SchoolChoice
        schools={signIn.schools}
        school={school}
        busy={signIn.busy}
        onChoose={signIn.completeSchoolSelection}
        onLeave={signIn.cancelSchoolSelection}
      />
    );
  /** Signs in with a saved account. If its password is not saved, as in browsers, the form asks for it. */
  function choose(account: SavedCredential) {
    if (account.password && account.source) return signIn.handleAccountPress(account);
    form.askPassword(account);
    showAccounts(false);
  }
  if (accountsShown)
    return (
      <SavedAccounts
        accounts={accounts}
        school={school}
        biometrics={biometrics}
        busy={signIn.busy}
        onChoose={choose}
        onRemove={(account) => removeSavedCredential(accountKey(account))}
        onLeave={() => showAccounts(false)}
      />
    );
  return (
    <SignInForm
      form={form}
      school={school}
      busy={signIn.busy}
      onSubmit={signIn.handleLoginPress}
      onShowAccounts={accounts.length ? () => showAccounts(true) : undefined}
    />
  );
}
