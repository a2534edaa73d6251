// A refresh token works once, and whoever sends it again is signed out: so one refresh runs at a time, for the sign-in that began it.
import { ApolloClient, HttpLink, InMemoryCache } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { keepAccessToken, keepLead, keptAccessToken, keptLead, renewAhead } from '@/platform/accessToken';
import { inBrowser } from '@/platform/kind';
import { makeQueue, within } from '@/platform/turns';
import { GRAPHQL_URL } from './config';
import { fetchWithin } from './connection';
import { ended, signInEnds, signInNumber, stands, useSignInNumber } from './signIn';
import { REFRESH_TOKENS } from './signInOperations';
import { clearActiveYears, safeStorage } from './storage';

/** The signed-in person as the server sends it; `role` is its own text. */
export type UserRecord = {
  id: string;
  email?: string | null;
  name?: string | null;
  role?: string | null;
  schoolId?: string | null;
  schoolName?: string | null;
  organizationId?: string | null;
  branchId?: string | null;
  academicYearId?: string | null;
  fiscalYearId?: string;
  fiscalYear?: string;
};

const LEAD = 120_000;
/** Where an open page renews its token by itself. */
const AHEAD = 300_000;
const REFRESH_PATIENCE = 6_000 + 60_000;
const START_PATIENCE = 15_000;
/** After this the connection is dead, and the next refresh may try again. */
const REFRESH_END = 300_000;

type Tokens = { access?: string | null; refresh?: string };
let held: Tokens & { number: number } = { number: signInNumber(), access: keptAccessToken() };
/** The tokens of the sign-in that stands: with the next one they are gone, before anything stored is. */
function tokens(): Tokens {
  if (!stands(held.number)) held = { number: signInNumber() };
  return held;
}

/** How far this clock is ahead of the school's, as a new token tells. By a wrong clock it might have ended before it came. */
let clockLead = keptLead();
const schoolNow = () => Date.now() - clockLead;
function compareClocks(token: string) {
  const { iat } = decode(token) ?? {};
  const lead = iat ? Date.now() - iat * 1000 : 0;
  // A small one is the time that the answer took.
  clockLead = Math.abs(lead) > LEAD ? lead : 0;
  keepLead(clockLead);
}

export const setAccessToken = (token: string | null | undefined) => {
  if (token) compareClocks(token);
  tokens().access = token;
  keepAccessToken(token);
};
useSignInNumber.subscribe(() => keepAccessToken(null));
export const getAccessToken = () => tokens().access ?? null;

export function saveRefreshToken(token: string) {
  // Also when it can't be stored: the one in the store is spent.
  tokens().refresh = token;
  return safeStorage.setItemAsync('refreshToken', token);
}
export const getRefreshToken = async () =>
  (tokens().refresh ?? (await safeStorage.getItemAsync('refreshToken'))) || null;

export const saveUserDetails = (user: UserRecord) => safeStorage.setItemAsync('userDetails', JSON.stringify(user));
export async function getUserDetails(): Promise<UserRecord | null> {
  const text = await safeStorage.getItemAsync('userDetails');
  const user = text ? JSON.parse(text) : null;
  if (text && !user?.id) throw new Error('The stored user record names nobody.');
  return user;
}

/** Writes to the stored sign-in wait for one another, so that a slow one never lands on top of the next person's. */
export const inTurn = makeQueue();

async function forget() {
  // None at all: the store is not asked again, whether it could remove its own or not.
  held = { number: signInNumber(), refresh: '' };
  const failures: unknown[] = [];
  const remove = (key: string) => safeStorage.deleteItemAsync(key);
  for (const step of [() => remove('refreshToken'), () => remove('userDetails'), clearActiveYears])
    await step().catch((error) => failures.push(error));
  if (failures.length) throw failures[0];
}
export const clearAllAuthData = () => inTurn(forget);

/** The payload of a token, or nothing when it can't be read. */
function decode(token: string): { exp?: number; iat?: number } | null {
  try {
    const payload = (token.split('.')[1] ?? '').replace(/-/g, '+').replace(/_/g, '/');
    const claims = JSON.parse(atob(payload));
    return claims && typeof claims === 'object' ? claims : null;
  } catch {
    return null;
  }
}

/** Of access tokens alone: whether a refresh token has ended only the server can say. */
export function isTokenExpiredOrExpiringSoon(token: string | null | undefined, lead = LEAD) {
  const claims = token ? decode(token) : null;
  return !claims || (claims.exp !== undefined && claims.exp * 1000 < schoolNow() + lead);
}

// At most one request for new tokens is on its way for a sign-in, however long it takes: its refresh token is spent on use.
let open: { number: number; answer: Promise<string>; over: Promise<null> } | null = null;

/** A client of its own for each refresh: no headers, no cache, no second try. */
const bareClient = () =>
  new ApolloClient({
    link: new HttpLink({ uri: GRAPHQL_URL, fetch: fetchWithin(REFRESH_END) }),
    cache: new InMemoryCache(),
    defaultOptions: {
      watchQuery: { errorPolicy: 'all' },
      query: { errorPolicy: 'all' },
      mutate: { errorPolicy: 'all' },
    },
  });

async function requestTokens(number: number) {
  // What is stored may still be somebody else's, about to be removed.
  const refreshToken = await inTurn(getRefreshToken);
  if (!stands(number)) throw ended();
  if (!refreshToken) throw new Error('No refresh token');
  if (!decode(refreshToken)) throw new Error('Invalid refresh token');

  const { data, error } = await bareClient().mutate({
    mutation: REFRESH_TOKENS,
    variables: { refreshToken },
    fetchPolicy: 'no-cache',
  });
  if (CombinedGraphQLErrors.is(error)) throw new Error(error.errors[0]?.message);
  if (error) throw error;
  if (!data?.refreshTokens) throw new Error('Invalid refresh token response');
  const { access_token, refresh_token } = data.refreshTokens;
  if (!access_token) throw new Error('Invalid token response');

  // An answer counts only for the sign-in that asked, and later than everyone stopped waiting it still counts for that one.
  await inTurn(async () => {
    if (!stands(number)) throw ended();
    setAccessToken(access_token);
    if (refresh_token)
      await saveRefreshToken(refresh_token).catch((error) => console.warn('Could not store the refresh token:', error));
  });
  return access_token;
}

/** Whether the server takes the refresh token no more. A lost connection has a name of its own, and may speak of an expired certificate. */
const isRefusal = (error: Error) =>
  error.name === 'Error' && /expired|invalid|Unauthenticated|reuse/.test(error.message);
const isHopeless = (error: Error) =>
  isRefusal(error) || ['No refresh token', 'Invalid refresh token'].includes(error.message);

let tellOver = () => {};
/** For whoever leads to the login when only a new sign-in brings new tokens. */
export const whenOver = (tell: () => void) => {
  tellOver = tell;
};

function beginRefresh(number: number) {
  const mine = { number, answer: requestTokens(number), over: signInEnds().then(() => null) };
  open = mine;
  const close = () => {
    if (open === mine) open = null;
  };
  mine.answer.then(close, (error) => {
    close();
    if (stands(number) && isHopeless(error)) tellOver();
  });
  return mine;
}

/** One refresh at a time, whose outcome is that of everyone who comes while it runs. No token when the sign-in ends before. */
export async function refreshAccessToken(): Promise<string | null> {
  const number = signInNumber();
  const { answer, over } = open?.number === number ? open : beginRefresh(number);
  return within(Promise.race([answer, over]), REFRESH_PATIENCE, 'Refresh request still pending');
}

renewAhead(async () => {
  const token = getAccessToken();
  // Whoever has just registered has no refresh token.
  if (token && isTokenExpiredOrExpiringSoon(token, AHEAD) && (await getRefreshToken()))
    refreshAccessToken().catch((error) => console.warn('Could not renew the token ahead of its end:', error));
});

/** For requests beside GraphQL: refreshes a missing token too. */
export async function getValidAccessToken(force = false): Promise<string | null> {
  const known = getAccessToken();
  if (!force && known && !isTokenExpiredOrExpiringSoon(known)) return known;
  const token = await refreshAccessToken();
  return token?.replace(/^bearer\s*/i, '').trim() || null;
}

/** True when the last check at start failed for a reason that may pass: the stored sign-in then waits for the next start. */
export const authInitState = { transientFailure: false };

/** Checks the stored sign-in with the server. Never fails. */
export function initializeAuth(): Promise<boolean> {
  const number = signInNumber();
  const forgetMine = () => inTurn(async () => (stands(number) ? forget() : undefined));

  async function validate() {
    const kept = keptAccessToken();
    if (kept && stands(number) && !isTokenExpiredOrExpiringSoon(kept)) return true;
    const refreshToken = await getRefreshToken();
    if (!refreshToken) return false;
    if (!decode(refreshToken)) {
      authInitState.transientFailure = false;
      await forgetMine();
      return false;
    }
    try {
      const token = await refreshAccessToken();
      authInitState.transientFailure = false;
      return Boolean(token);
    } catch (error) {
      const refused = isRefusal(error as Error);
      authInitState.transientFailure = !refused;
      if (refused) await forgetMine();
      return false;
    }
  }
  return within(validate(), START_PATIENCE).catch(() => {
    // There somebody can be asked what to do about it.
    authInitState.transientFailure ||= inBrowser;
    return false;
  });
}
