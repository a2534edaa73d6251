// Two steps of every GraphQL request: headers that say who asks, and a second try with a new token when the server refuses the old one.
import { ApolloLink } from '@apollo/client';
import { catchError, from, map, type Observable, of, switchMap } from 'rxjs';
import { signInEnded, signInNumber, stands } from '@/data/signIn';
import { inBrowser } from '@/platform/browser';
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
  // A mutation may name the sign-in in which its screen was opened: if that is over by now, the mutation must not go out.
  const { owner = number } = operation.getContext();

  async function headers() {
    if (!stands(owner)) throw signInEnded();
    let token = began;
    if (token && isTokenExpiredOrExpiringSoon(token)) token = await newToken();
    const [academicYear, fiscalYear] = await Promise.all([
      getActiveAcademicYear().catch(() => null),
      getActiveFiscalYear().catch(() => null),
    ]);
    if (!stands(number)) {
      // A request that one person began must not go out in the next person's name.
      if (began) throw signInEnded();
      return { authorization: '' };
    }
    return {
      authorization: token ? `Bearer ${token}` : '',
      ...(academicYear?.academicYearId && { 'x-academic-year-id': academicYear.academicYearId }),
      ...(fiscalYear?.fiscalYearId && { 'x-fiscal-year-id': fiscalYear.fiscalYearId }),
      // When a connection breaks, Android sends requests with this header again by itself, and no others (tools/sentOnce.js).
      ...(!inBrowser && operation.operationType === 'query' && { repeatable: 'yes' }),
    };
  }
  return from(headers()).pipe(
    switchMap((added) => {
      operation.setContext(({ headers }: { headers?: object }) => ({ owner, headers: { ...headers, ...added } }));
      return forward(operation);
    }),
    // An answer or a failure that comes for one person must not reach the next one.
    map((result) => {
      if (began && !stands(number)) throw signInEnded();
      return result;
    }),
    catchError((error) => {
      throw began && !stands(number) ? signInEnded() : error;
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

/** If the server refuses the access token, gets a new one and sends the operation a second time. */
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
      // The reason is shown only to the person who sent the request.
      if (stands(owner)) throw error;
    });
    if (!token || !stands(owner)) throw signInEnded();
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
