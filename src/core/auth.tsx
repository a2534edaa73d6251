import type { ErrorLike } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { createContext, type ReactNode, useContext, useEffect } from 'react';
import { take } from 'rxjs';
import { create } from 'zustand';
import type { VariablesOf } from '@/api/graphql';
import { DataPerson } from '@/data/ask';
import { LOOK } from '@/data/changes';
import { nextSignIn, signInNumber, stands, useSignInNumber } from '@/data/signIn';
import { inBrowser } from '@/platform/browser';
import { forgetOthers } from '@/platform/privateStore';
import { pause } from '@/platform/turns';
import { confirm } from '@/ui/dialogs';
import { pressed } from '@/ui/Press';
import { toast } from '@/ui/toast';
import { cache, purgePersistedCache } from './cache';
import { client, forceClearClientCache } from './client';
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
  whenLoginNeeded,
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
  /** In a browser: the stored sign-in could not be checked at start, so the person is asked to try again or to sign out. */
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
    // The morning greetings are for the saved accounts, so they are scheduled again. A sync that is already running has read the old list,
    // so the new sync begins after it. Nothing waits for the new one, since it may ask the person for a permission.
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

/** Removes an account, also where the same person has saved it under another name, such as an e-mail address. */
const forgetCredential = ({ authId, ...account }: SavedCredential) =>
  changeAccounts((accounts) =>
    accounts.filter((one) => accountKey(one) !== accountKey(account) && one.authId !== authId),
  );

let accountsLoaded = false;
/** Reads the saved accounts once. After a failure the next call tries again. */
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
  const isCurrent = () => !end?.aborted && stands(number);
  const signOut = (reason: string) => (isCurrent() ? safeLogoutAndRedirect(reason) : undefined);

  set({ isInitializing: true });
  let isUnchecked = false;
  await pause(50);
  if (!isCurrent()) return;
  // On a phone the login can be used during the check, which may still sign the last person in. In a browser it can't, since another person
  // may be using the computer by now.
  const timers = inBrowser
    ? []
    : [
        // The login can be used after 3 seconds. A screen that was opened by a link waits on, and shows when the check is done.
        setTimeout(() => isCurrent() && isPublic(currentSegments()) && set({ isInitializing: false }), 3_000),
        setTimeout(() => signOut('Session initialization timed out. Please login again.'), 10_000),
      ];
  try {
    await loadAccounts();
    if (!isCurrent()) return;
    let user: UserRecord | null;
    try {
      user = await getUserDetails();
    } catch {
      return await signOut('Unable to load user session. Please login again.');
    }
    if (!user || !isCurrent()) return;
    const valid = await initializeAuth();
    if (!isCurrent()) return;
    if (!valid) {
      isUnchecked = inBrowser;
      if (authInitState.transientFailure) return;
      keepPlaceOf(user.id);
      await signOut('Your session has expired. Please login again.');
      return;
    }
    if (user.fiscalYearId) await inTurn(async () => (isCurrent() ? saveFiscalYearOf(user) : undefined));
    if (!isCurrent()) return;
    set({ isAuthenticated: true, userDetails: user });
    timers.forEach(clearTimeout);
    await pause(500);
    if (!isCurrent() || !isPublic(currentSegments())) return;
    try {
      startAgainAt(homeRoute(user.role));
    } catch {
      await signOut('Unable to navigate to dashboard. Please login again.');
    }
  } catch (error) {
    await signOut((error instanceof Error && error.message) || 'Unable to restore session. Please login again.');
  } finally {
    if (isCurrent()) set({ isInitializing: isUnchecked, isUnchecked });
    timers.forEach(clearTimeout);
  }
}

const saveFiscalYearOf = (user: Partial<UserRecord>) =>
  saveActiveFiscalYear({
    fiscalYearId: String(user.fiscalYearId),
    ...(user.fiscalYear && { fiscalYear: String(user.fiscalYear) }),
  });

// ---- signing in ----

/**
 * Ends the present sign-in: the answers to its requests are ignored, and its stored data is removed. Gives the number of the next
 * sign-in.
 */
async function beginSignIn() {
  const number = nextSignIn();
  set(signedOut);
  await clearAllAuthData();
  return number;
}

/** Empties the cache and stores a new sign-in, either completely or not at all. Gives false when another one has begun meanwhile. */
async function storeSignIn(number: number, user: UserRecord, accessToken: string, refreshToken?: string) {
  // The cache may still hold the school's answers for the person before, who may not have signed out.
  await forceClearClientCache();
  const store = async () => {
    if (!stands(number)) return false;
    setAccessToken(accessToken);
    await saveUserDetails(user);
    forgetOthers(user.id);
    if (user.academicYearId) await saveActiveAcademicYear({ academicYearId: String(user.academicYearId) });
    if (user.fiscalYearId) await saveFiscalYearOf(user);
    // The refresh token is stored last. Otherwise, an app that is closed in between would start with the token of an unknown person.
    if (refreshToken) await saveRefreshToken(refreshToken);
    if (!stands(number)) return false;
    set({ isAuthenticated: true, userDetails: user });
    // A sign-out ends the phone's push token, so the next person needs a new one.
    if (!useTokenDataStore.getState().token)
      registerForPush().catch((error) => console.warn('Could not register for push messages:', error));
    return true;
  };
  return inTurn(store).catch(async (error) => {
    if (stands(number)) await clearAllAuthData().catch(() => {});
    throw error;
  });
}

const withoutNulls = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined && value !== null)) as Fields;

/** Whether the server refused the name or the password. Other errors, such as too many attempts, don't mean that these are wrong. */
const refusesCredentials = (error: ErrorLike) =>
  CombinedGraphQLErrors.is(error) &&
  error.errors.every(({ message }) => /credential|password|unauthori[sz]ed|unauthenticated/i.test(message));

/**
 * Signs in, and saves the account on this phone. Without `remember` the person's saved accounts are removed instead. Gives null when the
 * name or the password is wrong, or another sign-in has begun meanwhile.
 */
async function loginWithCredentials(credentials: Credentials, remember = true): Promise<SignInResult | null> {
  set({ loginLoading: true });
  try {
    const number = await beginSignIn();
    const schoolId = LANDING_SCHOOL_ID.trim() || credentials.schoolId?.trim() || undefined;
    const { data, error } = await client.mutate({
      mutation: MOBILE_LOGIN_MUTATION,
      variables: { input: withoutNulls({ ...credentials, schoolId }) },
      fetchPolicy: 'no-cache',
      // A login can be tried again without harm, so it waits only as long as a query and not as long as other mutations.
      context: { fetchOptions: { patience: 2 * LOOK } },
    });
    const answer = data?.mobileLogin;
    if (!answer && error && !refusesCredentials(error)) throw error;
    if (!stands(number) || !answer) return null;
    if (answer.requiresSchoolSelection)
      return { requiresSchoolSelection: true, schools: (answer.schools ?? []) as School[] };
    const user = answer.user as UserRecord | null | undefined;
    if (!user || !answer.access_token || !answer.refresh_token) return null;
    if (!(await storeSignIn(number, user, answer.access_token, answer.refresh_token))) return null;
    const nested = (user as { school?: { name?: string } }).school?.name;
    await (remember ? saveCredential : forgetCredential)(
      withoutNulls({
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
    // The server may register somebody without signing them in: then no token comes. There is never a refresh token, so this sign-in
    // lasts until the access token ends.
    if (!answer?.user || !answer.token || !stands(before)) return null;
    const user = answer.user as UserRecord;
    return (await storeSignIn(await beginSignIn(), user, answer.token)) ? user : null;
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
  const cleared = beginSignIn();
  if (reason !== LOGGED_OUT) toast('error', 'Session Expired', reason);
  startAgainAt('/auth/login');
  await cleared.catch((error) => console.warn('Could not clear the sign-in:', error));
  leavePush();
  // Only the cache is emptied: `client.clearStore` would also stop the login screen's query for the roles, which has just begun.
  await cache.reset({ discardWatches: true });
  await purgePersistedCache();
}

const logout = () => safeLogoutAndRedirect(LOGGED_OUT);

let isAsked = false;
/**
 * Asks whether to go to the login now. After "Not Now" the person can go on reading the page. While the app starts, `userDetails` is empty
 * and nobody is asked, since `initializeSession` leads to the login.
 */
whenLoginNeeded(async () => {
  const { userDetails } = useAuthStore.getState();
  if (!userDetails || isAsked) return;
  isAsked = true;
  const text = 'Please log in again. What you have typed stays for you.';
  const isLeaving = await confirm('Session Expired', text, 'Log In', { no: 'Not Now' });
  // The dialog doesn't come again before the next press.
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
