// The first steps of every request to the school: who asks, and what happens when the server takes the token no more.
import { ApolloLink } from '@apollo/client';
import { catchError, from, map, type Observable, of, switchMap } from 'rxjs';
import { ended, signInNumber, stands } from '@/data/signIn';
import { inBrowser } from '@/platform/kind';
import { getActiveAcademicYear, getActiveFiscalYear } from './storage';
import {
  getAccessToken,
  isTokenExpiredOrExpiringSoon,
  isTurnedAway,
  newToken,
  noteRefused,
  withoutToken,
} from './tokens';

const WITHOUT_HEADERS = ['Login', 'Register', 'RefreshTokens'];
const WITHOUT_RETRY = ['MobileLogin', ...WITHOUT_HEADERS];
type Result = ApolloLink.Result<Record<string, unknown>>;
type Send = (operation: ApolloLink.Operation) => Observable<Result>;

/** Adds the bearer token, refreshed first when it ends soon, and the ids of the active years. */
export const headerStep = new ApolloLink((operation, forward: Send) => {
  if (WITHOUT_HEADERS.includes(operation.operationName ?? '')) return forward(operation);
  const number = signInNumber();
  const began = getAccessToken();
  // A change names the sign-in of the screen that it comes from, which may have waited for something else before.
  const { owner = number } = operation.getContext();

  async function headers() {
    if (!stands(owner)) throw ended();
    let token = began;
    if (token && isTokenExpiredOrExpiringSoon(token)) token = await newToken();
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
      // On a broken line the phone's own client sends nothing else again (tools/sentOnce.js).
      ...(!inBrowser && operation.operationType === 'query' && { repeatable: 'yes' }),
    };
  }
  return from(headers()).pipe(
    switchMap((added) => {
      operation.setContext(({ headers }: { headers?: object }) => ({ owner, headers: { ...headers, ...added } }));
      return forward(operation);
    }),
    // Nor does what comes for one person reach the next one, be it an answer or a failure.
    map((result) => {
      if (began && !stands(number)) throw ended();
      return result;
    }),
    catchError((error) => {
      throw began && !stands(number) ? ended() : error;
    }),
  );
});

const isRefusal = ({ errors }: Result) =>
  errors?.some(
    ({ message, extensions }) =>
      /unauthenticated|unauthorized/i.test(message) || extensions?.code === 'UNAUTHENTICATED',
  ) ?? false;

const TURNED_AWAY: Result = {
  data: null,
  errors: [{ message: 'Unauthorized', extensions: { code: 'UNAUTHENTICATED' } }],
};

/** After an authentication error: one refresh, and the operation goes out once more. */
export const authErrorStep = new ApolloLink((operation, forward: Send) => {
  const { owner } = operation.getContext();
  const began = getAccessToken();
  const send = () =>
    forward(operation).pipe(
      catchError((error) => {
        if (isTurnedAway(error)) return of(TURNED_AWAY);
        throw error;
      }),
    );

  async function renew() {
    noteRefused(began);
    const token = await newToken().catch((error) => {
      // The reason counts while the same person is there to read it.
      if (stands(owner)) throw error;
    });
    if (!token || !stands(owner)) throw ended();
    return token;
  }
  return send().pipe(
    switchMap((result) => {
      const final = !stands(owner) || WITHOUT_RETRY.includes(operation.operationName ?? '');
      if (final || !isRefusal(result)) return of(result);
      return from(renew()).pipe(
        switchMap((token) => {
          operation.setContext(({ headers }: { headers?: object }) => ({
            headers: { ...headers, authorization: `Bearer ${token}` },
          }));
          return send();
        }),
        map((again) => {
          if (again === TURNED_AWAY) throw withoutToken(new Error('Unauthenticated'));
          return again;
        }),
      );
    }),
  );
});
