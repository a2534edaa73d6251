import { ApolloClient, ApolloLink, HttpLink, InMemoryCache } from '@apollo/client';
import { from, type Observable, switchMap } from 'rxjs';
import { GRAPHQL_URL } from './config';
import { signInNumber, stands } from './signIn';
import { REFRESH_TOKENS } from './signInOperations';
import { clearActiveYears, getActiveAcademicYear, getActiveFiscalYear, safeStorage } from './storage';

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
const REFRESH_PATIENCE = 6_000 + 60_000;
const START_PATIENCE = 15_000;

let accessToken: string | null = null;

export const setAccessToken = (token: string | null | undefined) => {
  accessToken = token ?? null;
};
export const getAccessToken = () => accessToken;

export const saveRefreshToken = (token: string) => safeStorage.setItemAsync('refreshToken', token);
export const getRefreshToken = () => safeStorage.getItemAsync('refreshToken');
export const saveUserDetails = (user: UserRecord) => safeStorage.setItemAsync('userDetails', JSON.stringify(user));
export async function getUserDetails(): Promise<UserRecord | null> {
  const text = await safeStorage.getItemAsync('userDetails');
  return text ? JSON.parse(text) : null;
}

let turn: Promise<unknown> = Promise.resolve();
/** Writes to the stored sign-in wait for one another, so that a slow one never lands on top of the next person's. */
export function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = turn.then(work);
  turn = result.catch(() => {});
  return result;
}

async function forget() {
  accessToken = null;
  await safeStorage.deleteItemAsync('refreshToken');
  await safeStorage.deleteItemAsync('userDetails');
  await clearActiveYears();
}
export const clearAllAuthData = () => inTurn(forget);

/** The payload of a token, or nothing when it can't be read. */
function decode(token: string): { exp?: number } | null {
  try {
    const payload = (token.split('.')[1] ?? '').replace(/-/g, '+').replace(/_/g, '/');
    const claims = JSON.parse(atob(payload));
    return claims && typeof claims === 'object' ? claims : null;
  } catch {
    return null;
  }
}

const endsBefore = (claims: { exp?: number }, moment: number) => claims.exp !== undefined && claims.exp * 1000 < moment;

export function isTokenExpiredOrExpiringSoon(token: string | null | undefined) {
  const claims = token ? decode(token) : null;
  return !claims || endsBefore(claims, Date.now() + LEAD);
}

// The number of the sign-in whose sign-out runs: the next sign-in ends that state by itself.
let leaving: number | null = null;
const isLeaving = () => leaving !== null && stands(leaving);

// At most one request for new tokens is on its way for a sign-in, however long it takes: its refresh token is spent on use.
let open: { number: number; answer: Promise<string>; release: () => void; released: Promise<null> } | null = null;

/** Set at the start of a sign-out and cleared after it: whoever waits for a token gets none, and no refresh begins. */
export function setLogoutState(on: boolean) {
  leaving = on ? signInNumber() : null;
  if (on) letGo();
}

/** Ends the wait of everyone who hopes for the tokens of the sign-in that is over. */
export function letGo() {
  open?.release();
  open = null;
}

const ended = () => new Error('This sign-in has ended.');

// A client of its own: no headers, no cache, no second try.
const bare = new ApolloClient({
  link: new HttpLink({ uri: GRAPHQL_URL }),
  cache: new InMemoryCache(),
  defaultOptions: { watchQuery: { errorPolicy: 'all' }, query: { errorPolicy: 'all' }, mutate: { errorPolicy: 'all' } },
});

async function requestTokens(number: number) {
  const refreshToken = await getRefreshToken();
  if (!refreshToken) throw new Error('No refresh token');
  const claims = decode(refreshToken);
  if (!claims) throw new Error('Invalid refresh token');
  if (endsBefore(claims, Date.now())) throw new Error('Refresh token expired');
  if (!stands(number)) throw new Error('Token refresh skipped during logout');

  const { data, error } = await bare.mutate({
    mutation: REFRESH_TOKENS,
    variables: { refreshToken },
    fetchPolicy: 'no-cache',
  });
  if (error) throw error;
  if (!data?.refreshTokens) throw new Error('Invalid refresh token response');
  const { access_token, refresh_token } = data.refreshTokens;
  if (!access_token) throw new Error('Invalid token response');

  // An answer counts only for the sign-in that asked, and later than everyone stopped waiting it still counts for that one.
  await inTurn(async () => {
    if (!stands(number)) return;
    accessToken = access_token;
    if (refresh_token) await saveRefreshToken(refresh_token);
  });
  if (!stands(number)) throw ended();
  return access_token;
}

async function patiently<Result>(work: Promise<Result>, time: number, late: () => Result): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<Result>((done, failed) => {
    timer = setTimeout(() => {
      try {
        done(late());
      } catch (error) {
        failed(error);
      }
    }, time);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}

const stillPending = (): never => {
  throw new Error('Refresh request still pending');
};

/** One refresh at a time: whoever comes while it runs gets its token, or none when it fails. */
export async function refreshAccessToken(): Promise<string | null> {
  if (isLeaving()) throw new Error('Token refresh skipped during logout');
  if (open && stands(open.number))
    return patiently(Promise.race([open.answer, open.released]), REFRESH_PATIENCE, stillPending).catch(() => null);

  const number = signInNumber();
  let release = () => {};
  const released = new Promise<null>((done) => {
    release = () => done(null);
  });
  const mine = { number, answer: requestTokens(number), release, released };
  open = mine;
  const close = () => {
    if (open === mine) open = null;
  };
  mine.answer.then(close, close);
  return patiently(Promise.race([mine.answer, released]), REFRESH_PATIENCE, stillPending);
}

/** For requests beside GraphQL: refreshes a missing token too. */
export async function getValidAccessToken(force = false): Promise<string | null> {
  if (!force && accessToken && !isTokenExpiredOrExpiringSoon(accessToken)) return accessToken;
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
    const refreshToken = await getRefreshToken();
    if (!refreshToken) return false;
    const claims = decode(refreshToken);
    if (!claims || endsBefore(claims, Date.now())) {
      authInitState.transientFailure = false;
      await forgetMine();
      return false;
    }
    try {
      const token = await refreshAccessToken();
      authInitState.transientFailure = false;
      return Boolean(token);
    } catch (error) {
      const refused = /expired|invalid|Unauthenticated|reuse/.test(error instanceof Error ? error.message : '');
      authInitState.transientFailure = !refused;
      if (refused) await forgetMine();
      return false;
    }
  }
  return patiently(
    validate().catch(() => false),
    START_PATIENCE,
    () => false,
  );
}

const WITHOUT_HEADERS = ['Login', 'Register', 'RefreshTokens'];
const WITHOUT_RETRY = ['MobileLogin', ...WITHOUT_HEADERS];
type Result = ApolloLink.Result<Record<string, unknown>>;
type Send = (operation: ApolloLink.Operation) => Observable<Result>;

/** Adds the bearer token, refreshed first when it ends soon, and the ids of the active years. */
export const headerStep = new ApolloLink((operation, forward: Send) => {
  if (WITHOUT_HEADERS.includes(operation.operationName ?? '')) return forward(operation);
  const number = signInNumber();
  const began = getAccessToken();

  async function headers() {
    let token = began;
    if (token && isTokenExpiredOrExpiringSoon(token)) token = await refreshAccessToken().catch(() => null);
    const [academicYear, fiscalYear] = await Promise.all([
      getActiveAcademicYear().catch(() => null),
      getActiveFiscalYear().catch(() => null),
    ]);
    if (!stands(number)) {
      // Nothing that one person began goes out as the next one.
      if (began) throw ended();
      return { authorization: '' };
    }
    return {
      authorization: token ? `Bearer ${token}` : '',
      ...(academicYear?.academicYearId && { 'x-academic-year-id': academicYear.academicYearId }),
      ...(fiscalYear?.fiscalYearId && { 'x-fiscal-year-id': fiscalYear.fiscalYearId }),
    };
  }
  return from(headers()).pipe(
    switchMap((added) => {
      operation.setContext(({ headers }: { headers?: object }) => ({ headers: { ...headers, ...added } }));
      return forward(operation);
    }),
    // Nor does an answer that was asked for by one person reach the cache of the next one.
    switchMap(async (result) => {
      if (began && !stands(number)) throw ended();
      return result;
    }),
  );
});

const isRefusal = ({ errors }: Result) =>
  errors?.some(
    ({ message, extensions }) =>
      /unauthenticated|unauthorized/i.test(message) || extensions?.code === 'UNAUTHENTICATED',
  ) ?? false;

/** After an authentication error: one refresh, and the operation goes out once more. */
export const authErrorStep = new ApolloLink((operation, forward: Send) => {
  const number = signInNumber();
  return forward(operation).pipe(
    switchMap((result) => {
      const final = !stands(number) || isLeaving() || WITHOUT_RETRY.includes(operation.operationName ?? '');
      if (final || !isRefusal(result)) return from([result]);
      return from(refreshAccessToken()).pipe(
        switchMap((token) => {
          if (!token || !stands(number)) throw new Error('Session expired. Please log in again.');
          operation.setContext(({ headers }: { headers?: object }) => ({
            headers: { ...headers, authorization: `Bearer ${token}` },
          }));
          return forward(operation);
        }),
      );
    }),
  );
});
