// A refresh token works only once, and the school may end the sign-in of whoever sends it twice. So only one refresh runs at a time. If
// its answer gets lost, the same token goes out again only after the access token has ended and somebody presses something: by then
// there is nothing left to lose.
import { ApolloClient, type ErrorLike, HttpLink, InMemoryCache } from '@apollo/client';
import { CombinedGraphQLErrors, ServerError } from '@apollo/client/errors';
import { AppState } from 'react-native';
import { LOOK } from '@/data/changes';
import { line } from '@/data/line';
import { EXPIRED, signInEnded, signInEnds, signInNumber, stands, useSignInNumber } from '@/data/signIn';
import {
  keepAccessToken,
  keepClockLead,
  keepSent,
  keptAccessToken,
  keptClockLead,
  keptSent,
  renewAhead,
} from '@/platform/accessToken';
import { inBrowser } from '@/platform/browser';
import { makeQueue, within } from '@/platform/turns';
import { pressed } from '@/ui/Press';
import { GRAPHQL_URL } from './config';
import { fetchWithin, TOO_LONG } from './connection';
import { clockLead, schoolNow, setClockLead } from './schoolTime';
import { REFRESH_TOKENS } from './signInOperations';
import { clearActiveYears, safeStorage } from './storage';

/** The signed-in person as the server sends them. `role` is in the server's spelling, such as "superAdmin". */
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

/** A request first renews an access token that expires within this time. */
const EXPIRES_SOON = 120_000;
/** An open browser page renews its access token by itself when it expires within this time. */
const RENEWED_EARLY = 300_000;
/** How long a request waits for a new token while the old one is still valid. */
const SHORT_PATIENCE = 6_000;
const REFRESH_PATIENCE = SHORT_PATIENCE + 60_000;
const START_PATIENCE = 15_000;
/** A refresh that has no answer after this time has failed, and the next one may begin. */
const REFRESH_END = 300_000;

/** Set when the refresh token has been sent, since it may be used up from then on. `refusal` is the error if the school refused it. */
type Sent = { refusal?: Error };
type Tokens = {
  access?: string | null;
  isRefused?: boolean;
  refresh?: string;
  sent?: Sent;
  /** The first 401 without a reason since the last renewal. */
  turnedAway?: ErrorLike;
};
let held: Tokens & { number: number } = {
  number: signInNumber(),
  access: keptAccessToken(),
  sent: keptSent() ? {} : undefined,
};
/** The tokens of the present sign-in. They are gone as soon as the next one begins, even before the store is emptied. */
function tokens(): Tokens {
  if (!stands(held.number)) held = { number: signInNumber() };
  return held;
}

setClockLead(keptClockLead());
/**
 * Finds out by the time in a new token whether this device's clock is wrong. Otherwise the token might seem to have expired already, and
 * the app would take another day for today. `asked` is when the token was asked for.
 */
function compareClocks(token: string, asked: number) {
  const { iat } = decode(token) ?? {};
  if (!iat) return;
  // The school made the token between the request and the answer, however long these took.
  const [least, most] = [asked, Date.now()].map((time) => time - iat * 1000) as [number, number];
  const before = clockLead();
  const lead = Math.min(Math.max(before, least), most);
  // It changes only if the clock does: if it followed each token, the day might change back and forth around midnight.
  const isSame = Math.abs(lead - before) < EXPIRES_SOON;
  setClockLead(isSame ? before : Math.abs(lead) < EXPIRES_SOON ? 0 : lead);
  keepClockLead(clockLead());
}

export const setAccessToken = (token: string | null | undefined, asked = Date.now()) => {
  if (token) compareClocks(token, asked);
  Object.assign(tokens(), { access: token, isRefused: false, turnedAway: undefined });
  keepAccessToken(token);
};
/** Notes that the school refuses an access token, although it should still be valid. */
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
  // The new token is held in memory too: if it can't be stored, the store still has the old one, which is used up.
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

/** Writes to the stored sign-in run one after another, so that a slow one can't overwrite what is stored for the next person. */
export const inTurn = makeQueue();

async function forget() {
  // An empty text means that there is no refresh token. So nobody reads the old one from the store, even if removing it fails below.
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

/** Whether an access token has expired or soon will. Don't ask this about a refresh token: only the server knows when that expires. */
export function isTokenExpiredOrExpiringSoon(token: string | null | undefined, lead = EXPIRES_SOON) {
  const claims = token ? decode(token) : null;
  return !claims || (claims.exp !== undefined && claims.exp * 1000 < schoolNow().getTime() + lead);
}

const hasAccess = () => !tokens().isRefused && !isTokenExpiredOrExpiringSoon(getAccessToken(), 0);

/** The request for new tokens that is on its way: its sign-in, when it began, its answer, and the end of the sign-in. */
let running: { number: number; at: number; answer: Promise<string>; over: Promise<null> } | null = null;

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
  // The store may still hold the last person's token. The queue removes it before this reads the store.
  const refreshToken = await inTurn(getRefreshToken);
  if (!stands(number)) throw signInEnded();
  if (!refreshToken) throw new Error('No refresh token');
  if (!decode(refreshToken)) throw new Error('Invalid refresh token');
  const before = tokens().sent;
  if (before?.refusal) throw before.refusal;
  if (before) throw new Error(UNCERTAIN);

  const sent: Sent = {};
  noteSent(sent);
  const wasCut = line.isCut;
  const asked = Date.now();
  const { data, error } = await bareClient()
    .mutate({ mutation: REFRESH_TOKENS, variables: { refreshToken }, fetchPolicy: 'no-cache' })
    .catch((error: ErrorLike) => ({ data: undefined, error }));
  const failure = CombinedGraphQLErrors.is(error) ? new Error(error.errors[0]?.message) : error;
  if (stands(number) && tokens().sent === sent) {
    const neverLeft = wasCut && line.isCut;
    if (failure && isRefusal(failure)) noteSent({ refusal: failure });
    // After a lost answer the token stays marked as sent: the school may have used it up.
    else if (!failure || neverLeft || !isLost(failure)) noteSent(undefined);
  }
  if (failure) throw failure;
  if (!data?.refreshTokens) throw new Error('Invalid refresh token response');
  const { access_token, refresh_token } = data.refreshTokens;
  if (!access_token) throw new Error('Invalid token response');

  // The new tokens are stored only for the sign-in that asked for them, even if they come so late that no request waits for them.
  await inTurn(async () => {
    if (!stands(number)) throw signInEnded();
    setAccessToken(access_token, asked);
    if (refresh_token)
      await saveRefreshToken(refresh_token).catch((error) => console.warn('Could not store the refresh token:', error));
  });
  return access_token;
}

/** Whether the server answered with the HTTP status 401 in place of a GraphQL error. */
export const isTurnedAway = (error: ErrorLike): error is ServerError =>
  ServerError.is(error) && error.statusCode === 401;

const UNCERTAIN = 'Your sign-in could not be renewed.';

/**
 * Whether the school refuses the refresh token, which it gives a reason for. A proxy answers 401 without one while the school's server
 * restarts. Other errors are read only if their name is "Error": a lost connection is a "TypeError", and its text may say that a
 * certificate has expired.
 */
function isRefusal(error: ErrorLike) {
  const reason = isTurnedAway(error) ? error.bodyText : error.name === 'Error' ? error.message : '';
  return /expired|invalid|Unauthenticated|reuse/.test(reason);
}
/** Whether a failed request may still have reached the school. It hasn't if Android could not "resolve host" or "failed to connect". */
const isLost = (error: ErrorLike) =>
  ServerError.is(error)
    ? [401, 502, 504].includes(error.statusCode)
    : ['TypeError', 'TimeoutError'].includes(error.name) && !/resolve host|failed to connect/i.test(error.message);

let tellLoginNeeded = () => {};
/** Sets what is called when the tokens can't be renewed, so that the person has to log in again. */
export const whenLoginNeeded = (tell: () => void) => {
  tellLoginNeeded = tell;
};
/**
 * The error for a request that got no valid token. `unsent` tells the screens that the school hasn't done what they asked. A second 401
 * without a reason leads to the login too, since some schools refuse like that. The next press still tries to renew the tokens.
 */
export function withoutToken(error: ErrorLike) {
  if (isTurnedAway(error)) tokens().turnedAway ??= error;
  const isOver =
    isRefusal(error) ||
    ['No refresh token', 'Invalid refresh token', 'Unauthorized'].includes(error.message) ||
    (isTurnedAway(error) && error !== tokens().turnedAway);
  if (isOver) tellLoginNeeded();
  return Object.assign(isOver ? new Error(EXPIRED) : error, { unsent: true });
}

function beginRefresh(number: number) {
  const mine = { number, at: performance.now(), answer: requestTokens(number), over: signInEnds().then(() => null) };
  running = mine;
  const close = () => {
    if (running === mine) running = null;
  };
  mine.answer.then(close, close);
  return mine;
}

/** The refresh that runs already, or else a new one. All requests that need a new token share it. */
function currentRefresh() {
  const number = signInNumber();
  return running?.number === number ? running : beginRefresh(number);
}

/**
 * Lets the app send the refresh token again if its answer got lost or doesn't come, and the access token has expired. It runs when the app
 * starts or comes back to the front, and when somebody presses something.
 */
function allowRetry() {
  const { sent } = tokens();
  if (!sent || sent.refusal || hasAccess() || (running && performance.now() < running.at + LOOK)) return;
  noteSent(undefined);
  running = null;
}
pressed.subscribe(allowRetry);
AppState.addEventListener('change', (state) => state === 'active' && allowRetry());
allowRetry();

/** Gives a new access token, or null when the sign-in ends before it comes. */
export async function refreshAccessToken(): Promise<string | null> {
  const { answer, over } = currentRefresh();
  return within(Promise.race([answer, over]), REFRESH_PATIENCE, 'Refresh request still pending');
}

/** A new access token for a request. If none comes in time, this gives the old token, as long as it is valid. */
export async function newToken(): Promise<string | null> {
  const number = signInNumber();
  const { at, answer, over } = currentRefresh();
  const patience = at + (hasAccess() ? SHORT_PATIENCE : LOOK) - performance.now();
  return within(Promise.race([answer, over]), patience, TOO_LONG).catch((error) => {
    if (stands(number) && hasAccess()) return getAccessToken();
    throw withoutToken(error);
  });
}

renewAhead(async () => {
  const token = getAccessToken();
  // After a registration there is no refresh token.
  if (token && isTokenExpiredOrExpiringSoon(token, RENEWED_EARLY) && (await getRefreshToken()))
    refreshAccessToken().catch((error) => console.warn('Could not renew the token ahead of its end:', error));
});

/** The access token for requests beside GraphQL, such as uploads. It is renewed if it is missing or expires soon, or if `force` is true. */
export async function getValidAccessToken(force = false): Promise<string | null> {
  const known = getAccessToken();
  if (!force && known && !tokens().isRefused && !isTokenExpiredOrExpiringSoon(known)) return known;
  const token = await (force ? refreshAccessToken() : newToken());
  return token?.replace(/^bearer\s*/i, '').trim() || null;
}

/** `transientFailure` is true when the stored sign-in could not be checked, such as without a connection: it is kept for the next try. */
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
    // A browser asks the person whether to try again (`isUnchecked` in auth.tsx).
    authInitState.transientFailure ||= inBrowser;
    return false;
  });
}
