import type { ErrorLike } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { createContext, type ReactNode, useContext, useEffect } from 'react';
import { take } from 'rxjs';
import { create } from 'zustand';
import type { VariablesOf } from '@/api/graphql';
import { DataPerson } from '@/data/ask';
import { LOOK } from '@/data/changes';
import { nextSignIn, signInNumber, stands, useSignInNumber } from '@/data/signIn';
import { inBrowser } from '@/platform/kind';
import { leaveTo } from '@/platform/privateStore';
import { pause } from '@/platform/turns';
import { confirm } from '@/ui/dialogs';
import { pressed } from '@/ui/Press';
import { toast } from '@/ui/toast';
import { cache, client, forceClearClientCache, purgePersistedCache } from './client';
import { LANDING_SCHOOL_ID } from './config';
import { currentSegments, isPublic, keepPlaceOf, startAgainAt } from './place';
import { claimPush, leavePush, registerForPush, useTokenDataStore } from './push';
import { runningSync, syncDailyMorningNotifications } from './reminders';
import { homeRoute, normalizeRoleValue } from './roles';
import { accountKey, loadSavedCredentials, type SavedCredential, storeSavedCredentials } from './savedAccounts';
import { MOBILE_LOGIN_MUTATION, REGISTER_MUTATION, SAVE_PUSH_SUBSCRIPTION } from './signInOperations';
import { saveActiveAcademicYear, saveActiveFiscalYear } from './storage';
import {
  authInitState,
  clearAllAuthData,
  getUserDetails,
  initializeAuth,
  inTurn,
  saveRefreshToken,
  saveUserDetails,
  setAccessToken,
  type UserRecord,
  whenOver,
} from './tokens';

export { normalizeRoleValue, ROLE_HOME_ROUTES, type UserRole } from './roles';
export type { SavedCredential, UserRecord };

export type Credentials = VariablesOf<typeof MOBILE_LOGIN_MUTATION>['input'];
export type School = { schoolId?: string | null; schoolName?: string | null; role?: string | null };
export type SignInResult =
  { requiresSchoolSelection: true; schools: School[] } | { requiresSchoolSelection: false; user: UserRecord };

type AuthState = {
  isAuthenticated: boolean;
  userDetails: UserRecord | null;
  isInitializing: boolean;
  /** The school could not be asked whether the stored sign-in holds, and somebody at a browser has to say how to go on. */
  isUnchecked: boolean;
  loginLoading: boolean;
  registerLoading: boolean;
  registerError: ErrorLike | undefined;
  savedCredentials: SavedCredential[];
};

const useAuthStore = create<AuthState>()(() => ({
  isAuthenticated: false,
  userDetails: null,
  isInitializing: true,
  isUnchecked: false,
  loginLoading: false,
  registerLoading: false,
  registerError: undefined,
  savedCredentials: [],
}));
const set = useAuthStore.setState;
const signedOut = { isAuthenticated: false, userDetails: null, isInitializing: false, isUnchecked: false };

// ---- saved accounts ----

const MOST_ACCOUNTS = 10;

async function changeAccounts(change: (accounts: SavedCredential[]) => SavedCredential[]) {
  await loadAccounts();
  const savedCredentials = change(useAuthStore.getState().savedCredentials);
  set({ savedCredentials });
  try {
    await storeSavedCredentials(savedCredentials);
    // After one that runs already, which has read the former list. Nobody waits for it: it may have to ask for a permission.
    Promise.resolve(runningSync()).then(syncDailyMorningNotifications);
  } catch (error) {
    console.warn('Could not keep the saved accounts:', error);
  }
}

const removeSavedCredential = (key: string) =>
  changeAccounts((accounts) => accounts.filter((one) => accountKey(one) !== key));

const saveCredential = (account: SavedCredential) =>
  changeAccounts((accounts) =>
    [account, ...accounts.filter((one) => accountKey(one) !== accountKey(account))].slice(0, MOST_ACCOUNTS),
  );

/** Also when the same person is kept under another name: an e-mail address, a phone number. */
const forgetCredential = ({ authId, ...account }: SavedCredential) =>
  changeAccounts((accounts) =>
    accounts.filter((one) => accountKey(one) !== accountKey(account) && one.authId !== authId),
  );

let accountsLoaded = false;
/** Once; a store that could not be read is asked again before anything is written over it. */
async function loadAccounts() {
  if (accountsLoaded) return;
  try {
    set({ savedCredentials: await loadSavedCredentials() });
    accountsLoaded = true;
  } catch (error) {
    console.warn('Could not read the saved accounts:', error);
  }
}

// ---- the stored sign-in at start ----

async function initializeSession(end?: AbortSignal) {
  const number = signInNumber();
  const on = () => !end?.aborted && stands(number);
  const leave = (reason: string) => (on() ? safeLogoutAndRedirect(reason) : undefined);

  set({ isInitializing: true });
  let isUnchecked = false;
  await pause(50);
  if (!on()) return;
  // Where a browser shows its login, nobody is signed in: the next person there could be another one.
  const timers = inBrowser
    ? []
    : [
        // Whoever waits at the login may use it. A link waits at its own place, and goes on there.
        setTimeout(() => on() && isPublic(currentSegments()) && set({ isInitializing: false }), 3_000),
        setTimeout(() => leave('Session initialization timed out. Please login again.'), 10_000),
      ];
  try {
    await loadAccounts();
    if (!on()) return;
    let user: UserRecord | null;
    try {
      user = await getUserDetails();
    } catch {
      return await leave('Unable to load user session. Please login again.');
    }
    if (!user || !on()) return;
    const valid = await initializeAuth();
    if (!on()) return;
    if (!valid) {
      isUnchecked = inBrowser;
      if (authInitState.transientFailure) return;
      keepPlaceOf(user.id);
      await leave('Your session has expired. Please login again.');
      return;
    }
    if (user.fiscalYearId) await inTurn(async () => (on() ? saveFiscalYearOf(user) : undefined));
    if (!on()) return;
    set({ isAuthenticated: true, userDetails: user });
    timers.forEach(clearTimeout);
    await pause(500);
    if (!on() || !isPublic(currentSegments())) return;
    try {
      startAgainAt(homeRoute(user.role));
    } catch {
      await leave('Unable to navigate to dashboard. Please login again.');
    }
  } catch (error) {
    await leave((error instanceof Error && error.message) || 'Unable to restore session. Please login again.');
  } finally {
    if (on()) set({ isInitializing: isUnchecked, isUnchecked });
    timers.forEach(clearTimeout);
  }
}

const saveFiscalYearOf = (user: Partial<UserRecord>) =>
  saveActiveFiscalYear({
    fiscalYearId: String(user.fiscalYearId),
    ...(user.fiscalYear && { fiscalYear: String(user.fiscalYear) }),
  });

// ---- signing in ----

/** Ends the sign-in before, with whatever still waits for it, and removes what is stored of it. */
async function begin() {
  const number = nextSignIn();
  set(signedOut);
  await clearAllAuthData();
  return number;
}

/** Stores a new sign-in behind an empty cache: whole, or not at all. False when another one has begun meanwhile. */
async function settle(number: number, user: UserRecord, accessToken: string, refreshToken?: string) {
  // Whoever was signed in before leaves no answer behind, also when that was without a sign-out.
  await forceClearClientCache();
  const store = async () => {
    if (!stands(number)) return false;
    setAccessToken(accessToken);
    await saveUserDetails(user);
    leaveTo(user.id);
    if (user.academicYearId) await saveActiveAcademicYear({ academicYearId: String(user.academicYearId) });
    if (user.fiscalYearId) await saveFiscalYearOf(user);
    // The last, since a start with it alone would know nobody and could still ask as somebody.
    if (refreshToken) await saveRefreshToken(refreshToken);
    if (!stands(number)) return false;
    set({ isAuthenticated: true, userDetails: user });
    // The former tokens ended with the sign-out before.
    if (!useTokenDataStore.getState().token)
      registerForPush().catch((error) => console.warn('Could not register for push messages:', error));
    return true;
  };
  return inTurn(store).catch(async (error) => {
    if (stands(number)) await clearAllAuthData().catch(() => {});
    throw error;
  });
}

const filled = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined && value !== null)) as Fields;

/** Whether the server has looked at who signs in and said no. Other refusals, such as too many attempts, say nothing about the account. */
const refusesCredentials = (error: ErrorLike) =>
  CombinedGraphQLErrors.is(error) &&
  error.errors.every(({ message }) => /credential|password|unauthori[sz]ed|unauthenticated/i.test(message));

/** Keeps the account on this phone for the next time, unless the person doesn't want that: then none of theirs stays. */
async function loginWithCredentials(credentials: Credentials, remember = true): Promise<SignInResult | null> {
  set({ loginLoading: true });
  try {
    const number = await begin();
    const schoolId = LANDING_SCHOOL_ID.trim() || credentials.schoolId?.trim() || undefined;
    const { data, error } = await client.mutate({
      mutation: MOBILE_LOGIN_MUTATION,
      variables: { input: filled({ ...credentials, schoolId }) },
      fetchPolicy: 'no-cache',
      // As long as a question: nothing is lost by another try.
      context: { fetchOptions: { patience: 2 * LOOK } },
    });
    const answer = data?.mobileLogin;
    if (!answer && error && !refusesCredentials(error)) throw error;
    if (!stands(number) || !answer) return null;
    if (answer.requiresSchoolSelection)
      return { requiresSchoolSelection: true, schools: (answer.schools ?? []) as School[] };
    const user = answer.user as UserRecord | null | undefined;
    if (!user || !answer.access_token || !answer.refresh_token) return null;
    if (!(await settle(number, user, answer.access_token, answer.refresh_token))) return null;
    const nested = (user as { school?: { name?: string } }).school?.name;
    await (remember ? saveCredential : forgetCredential)(
      filled({
        schoolId: user.schoolId ?? undefined,
        schoolName: user.schoolName || nested,
        email: credentials.email ?? undefined,
        uniqueId: credentials.uniqueId ?? undefined,
        name: user.name ?? undefined,
        password: inBrowser ? '' : credentials.password,
        lastLogin: new Date().toISOString(),
        source: normalizeRoleValue(user.role),
        authId: user.id,
      }),
    );
    await pause(50);
    return { requiresSchoolSelection: false, user };
  } finally {
    set({ loginLoading: false });
  }
}

async function register(email: string, password: string, name: string): Promise<UserRecord | null> {
  set({ registerLoading: true, registerError: undefined });
  const before = signInNumber();
  try {
    const { data, error } = await client.mutate({
      mutation: REGISTER_MUTATION,
      variables: { input: { email, password, name } },
      fetchPolicy: 'no-cache',
    });
    if (error) set({ registerError: error });
    if (!data && error && !('errors' in error)) throw error;
    const answer = data?.register;
    // Without a token there is no sign-in; without a refresh token it lasts until the access token ends.
    if (!answer?.user || !answer.token || !stands(before)) return null;
    const user = answer.user as UserRecord;
    return (await settle(await begin(), user, answer.token)) ? user : null;
  } catch (error) {
    console.warn('Registration failed:', error);
    throw error;
  } finally {
    set({ registerLoading: false });
  }
}

// ---- signing out ----

const LOGGED_OUT = 'Logged out successfully';

async function safeLogoutAndRedirect(reason: string) {
  const cleared = begin();
  if (reason !== LOGGED_OUT) toast('error', 'Session Expired', reason);
  startAgainAt('/auth/login');
  await cleared.catch((error) => console.warn('Could not clear the sign-in:', error));
  leavePush();
  // Not the whole client, whose questions end with it: the login has just asked for its roles.
  await cache.reset({ discardWatches: true });
  await purgePersistedCache();
}

const logout = () => safeLogoutAndRedirect(LOGGED_OUT);

let isAsked = false;
/**
 * During use the person decides when to go to the login, and reads the page until then. At start the stored sign-in is checked by
 * whoever restores it.
 */
whenOver(async () => {
  const { userDetails } = useAuthStore.getState();
  if (!userDetails || isAsked) return;
  isAsked = true;
  const text = 'Please log in again. What you have typed stays for you.';
  const isLeaving = await confirm('Session Expired', text, 'Log In', { no: 'Not Now' });
  // Only the next press may bring the question back.
  pressed.pipe(take(1)).subscribe(() => {
    isAsked = false;
  });
  if (!isLeaving) return;
  keepPlaceOf(userDetails.id);
  await logout();
});

async function updateUserDetails(changes: Partial<UserRecord>): Promise<UserRecord | null> {
  const number = signInNumber();
  const merged = { ...useAuthStore.getState().userDetails, ...changes };
  if (!merged.id) return null;
  const user = merged as UserRecord;
  set({ userDetails: user });
  await inTurn(async () => {
    if (!stands(number)) return;
    await saveUserDetails(user);
    if (changes.fiscalYearId) await saveFiscalYearOf(changes);
  });
  return user;
}

// ---- for the screens ----

const operations = {
  login: loginWithCredentials,
  register,
  logout,
  checkAgain: () => initializeSession(),
  removeSavedCredential,
  updateUserDetails,
};
type AuthValue = AuthState & typeof operations;

export const AuthContext = createContext<AuthValue | undefined>(undefined);

export function AuthProvider({ children }: { children: ReactNode }) {
  const state = useAuthStore();
  const owner = useSignInNumber();
  const userId = state.userDetails?.id;
  const { token, fcmToken } = useTokenDataStore();

  useEffect(() => {
    const end = new AbortController();
    initializeSession(end.signal);
    return () => end.abort();
  }, []);

  useEffect(() => {
    if (!userId || !token) return;
    const subscription = JSON.stringify({ token, ...(fcmToken && { fcmToken }) });
    const send = async () => {
      if (!(await claimPush(userId, token)) || !stands(owner)) return;
      const variables = { userId, subscription };
      const { error } = await client.mutate({ mutation: SAVE_PUSH_SUBSCRIPTION, variables, context: { owner } });
      if (error) throw error;
    };
    send().catch((error) => console.warn('Could not save the push subscription:', error.message));
  }, [owner, userId, token, fcmToken]);

  return (
    <AuthContext value={{ ...state, ...operations }}>
      <DataPerson value={userId ?? ''}>{children}</DataPerson>
    </AuthContext>
  );
}

export function useAuth() {
  const value = useContext(AuthContext);
  if (!value) throw new Error('useAuth must be used within an AuthProvider');
  return value;
}
