// A refresh token works once, and a school may end the sign-in of whoever sends it again. So one refresh runs at a time, and a token
// whose answer got lost waits until the access token has ended, and somebody presses something: then nothing is lost by trying it.
import { ApolloClient, type ErrorLike, HttpLink, InMemoryCache } from '@apollo/client';
import { CombinedGraphQLErrors, ServerError } from '@apollo/client/errors';
import { AppState } from 'react-native';
import { LOOK } from '@/data/changes';
import { line } from '@/data/line';
import { EXPIRED, ended, signInEnds, signInNumber, stands, useSignInNumber } from '@/data/signIn';
import {
  keepAccessToken,
  keepLead,
  keepSent,
  keptAccessToken,
  keptLead,
  keptSent,
  renewAhead,
} from '@/platform/accessToken';
import { inBrowser } from '@/platform/kind';
import { makeQueue, within } from '@/platform/turns';
import { pressed } from '@/ui/Press';
import { GRAPHQL_URL } from './config';
import { fetchWithin, TOO_LONG } from './connection';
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
/** How long a request waits for a new token while the one before still holds. */
const SOON = 6_000;
const REFRESH_PATIENCE = SOON + 60_000;
const START_PATIENCE = 15_000;
/** After this the connection is dead, and the next refresh may try again. */
const REFRESH_END = 300_000;

/** The refresh token has gone out: the school may have used it up, or has refused it. */
type Sent = { refusal?: Error };
type Tokens = { access?: string | null; isRefused?: boolean; refresh?: string; sent?: Sent };
let held: Tokens & { number: number } = {
  number: signInNumber(),
  access: keptAccessToken(),
  sent: keptSent() ? {} : undefined,
};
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
  Object.assign(tokens(), { access: token, isRefused: false });
  keepAccessToken(token);
};
/** The school doesn't take it any more, whatever it says of its end. */
export const noteRefused = (token: string | null) => {
  if (token === getAccessToken()) tokens().isRefused = true;
};
useSignInNumber.subscribe(() => {
  keepAccessToken(null);
  keepSent(false);
});
export const getAccessToken = () => tokens().access ?? null;

function noteSent(sent: Sent | undefined) {
  tokens().sent = sent;
  keepSent(!!sent);
}

export function saveRefreshToken(token: string) {
  // Also when it can't be stored: the one in the store is spent.
  tokens().refresh = token;
  noteSent(undefined);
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

const hasAccess = () => !tokens().isRefused && !isTokenExpiredOrExpiringSoon(getAccessToken(), 0);

/** The request for new tokens that is on its way. */
let open: { number: number; at: number; answer: Promise<string>; over: Promise<null> } | null = null;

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
  const { sent: before } = tokens();
  if (before?.refusal) throw before.refusal;
  if (before) throw new Error(UNCERTAIN);

  const sent: Sent = {};
  noteSent(sent);
  const wasCut = line.isCut;
  const { data, error } = await bareClient()
    .mutate({ mutation: REFRESH_TOKENS, variables: { refreshToken }, fetchPolicy: 'no-cache' })
    .catch((error: ErrorLike) => ({ data: undefined, error }));
  const failure = CombinedGraphQLErrors.is(error) ? new Error(error.errors[0]?.message) : error;
  if (stands(number) && tokens().sent === sent) {
    if (failure && isRefusal(failure)) noteSent({ refusal: failure });
    else if (!failure || (wasCut && line.isCut) || !isLost(failure)) noteSent(undefined);
  }
  if (failure) throw failure;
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

/** Some servers say so in place of an answer. */
export const isTurnedAway = (error: ErrorLike) => ServerError.is(error) && error.statusCode === 401;

const UNCERTAIN = 'Your sign-in could not be renewed.';

/** Whether the server takes the refresh token no more. A lost connection has a name of its own, and may speak of an expired certificate. */
const isRefusal = (error: ErrorLike) =>
  isTurnedAway(error) || (error.name === 'Error' && /expired|invalid|Unauthenticated|reuse/.test(error.message));
/** Whether the request may have reached the school all the same. Android says when there was nobody to send it to. */
const isLost = (error: ErrorLike) =>
  ServerError.is(error)
    ? [502, 504].includes(error.statusCode)
    : ['TypeError', 'TimeoutError'].includes(error.name) && !/resolve host|failed to connect/i.test(error.message);

let tellOver = () => {};
/** For whoever leads to the login when only a new sign-in brings new tokens. */
export const whenOver = (tell: () => void) => {
  tellOver = tell;
};
/** What a request fails with that can't go on without a new token. Nothing of it has been done. */
export function withoutToken(error: ErrorLike) {
  const isOver = isRefusal(error) || ['No refresh token', 'Invalid refresh token'].includes(error.message);
  if (isOver) tellOver();
  return Object.assign(isOver ? new Error(EXPIRED) : error, { unsent: true });
}

function beginRefresh(number: number) {
  const mine = { number, at: performance.now(), answer: requestTokens(number), over: signInEnds().then(() => null) };
  open = mine;
  const close = () => {
    if (open === mine) open = null;
  };
  mine.answer.then(close, close);
  return mine;
}

/** The refresh that runs, whose outcome is that of everyone who comes meanwhile. */
function currentRefresh() {
  const number = signInNumber();
  return open?.number === number ? open : beginRefresh(number);
}

/** Whoever does something without access wants to go on: a refresh whose answer got lost, or doesn't come, may be tried once more. */
function askAnew() {
  const { sent } = tokens();
  if (!sent || sent.refusal || hasAccess() || (open && performance.now() < open.at + LOOK)) return;
  noteSent(undefined);
  open = null;
}
pressed.subscribe(askAnew);
AppState.addEventListener('change', (state) => state === 'active' && askAnew());
askAnew();

/** No token when the sign-in ends before. */
export async function refreshAccessToken(): Promise<string | null> {
  const { answer, over } = currentRefresh();
  return within(Promise.race([answer, over]), REFRESH_PATIENCE, 'Refresh request still pending');
}

/** For a request, which waits no longer for it than for its own answer. Without a new one the old one will do for as long as it holds. */
export async function newToken(): Promise<string | null> {
  const number = signInNumber();
  const { at, answer, over } = currentRefresh();
  const patience = at + (hasAccess() ? SOON : LOOK) - performance.now();
  return within(Promise.race([answer, over]), patience, TOO_LONG).catch((error) => {
    if (stands(number) && hasAccess()) return getAccessToken();
    throw withoutToken(error);
  });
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
  const token = await (force ? refreshAccessToken() : newToken());
  return token?.replace(/^bearer\s*/i, '').trim() || null;
}

/** True when the last check at start failed for a reason that may pass: the stored sign-in then waits for the next start. */
export const authInitState = { transientFailure: false };

/** Checks the stored sign-in with the server. Never fails. */
export function initializeAuth(): Promise<boolean> {
  const number = signInNumber();
  const forgetMine = () => inTurn(async () => (stands(number) ? forget() : undefined));

  async function validate() {
    if (stands(number) && hasAccess()) return true;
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
