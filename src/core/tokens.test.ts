import { GET_MY_FEED_AVATAR } from '@/api/shared';
import { fakeServer, token } from './testing/server';

jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/documents', () => require('./testing/stores').documents);

beforeEach(() => {
  jest.resetModules();
  jest.useFakeTimers({ now: new Date('2027-01-01T06:00:00Z') });
});

function start() {
  const server = fakeServer();
  const stores = require('./testing/stores') as typeof import('./testing/stores');
  stores.secureStore.clear();
  const tokens = require('./tokens') as typeof import('./tokens');
  const { client } = require('./client') as typeof import('./client');
  const ask = () => client.query({ query: GET_MY_FEED_AVATAR, fetchPolicy: 'network-only' });
  const sent = (operation: string) => server.requests.filter((request) => request.operation === operation);
  return { server, tokens, ask, sent, stored: stores.secureStore };
}

test.each([
  ['two minutes left', 120, false],
  ['a second less', 119, true],
  ['no end', null, false],
])('a token with %s', (_, seconds, ending) => {
  const { tokens } = start();
  expect(tokens.isTokenExpiredOrExpiringSoon(token('ram', seconds))).toBe(ending);
  expect(tokens.isTokenExpiredOrExpiringSoon('no token')).toBe(true);
});

test('five requests with an ending token cause one refresh and share its token', async () => {
  const { server, tokens, ask, sent, stored } = start();
  tokens.setAccessToken(token('ram', 60));
  await tokens.saveRefreshToken(token('ram', 9999));
  const answers = Promise.all([ask(), ask(), ask(), ask(), ask()]);
  await jest.advanceTimersByTimeAsync(100);
  expect((await answers).map(({ data }) => data)).toEqual(Array(5).fill({ getMyFeedAvatar: 'ram' }));
  expect(sent('RefreshTokens')).toHaveLength(1);
  expect(new Set(sent('GetMyFeedAvatar').map(({ headers }) => headers.authorization))).toEqual(
    new Set([`Bearer ${tokens.getAccessToken()}`]),
  );
  expect(server.reused).toEqual([]);
  expect(sent('RefreshTokens')[0]?.headers.authorization).toBeUndefined();
  expect(stored.get('refreshToken')).not.toBe(sent('RefreshTokens')[0]?.variables.refreshToken);
});

test('a slow refresh is waited for, and its token is never sent twice', async () => {
  const { server, tokens, sent, stored } = start();
  const first = token('ram', 9999);
  await tokens.saveRefreshToken(first);
  server.delay = () => 7_000;
  const soon = tokens.getValidAccessToken();
  await jest.advanceTimersByTimeAsync(7_100);
  expect(await soon).toBe(tokens.getAccessToken());

  server.delay = () => 70_000;
  const late = tokens.getValidAccessToken(true).catch((error) => error.message);
  await jest.advanceTimersByTimeAsync(66_500);
  expect(await late).toBe('Refresh request still pending');
  const waiting = tokens.refreshAccessToken();
  const before = tokens.getAccessToken();
  await jest.advanceTimersByTimeAsync(4_000);
  expect(await waiting).toBe(tokens.getAccessToken());
  expect(tokens.getAccessToken()).not.toBe(before);
  expect(sent('RefreshTokens')).toHaveLength(2);
  expect(server.reused).toEqual([]);
  expect(stored.get('refreshToken')).not.toBe(first);
});

test('who waits for a failed refresh gets none, who ran it gets the reason', async () => {
  const { server, tokens } = start();
  await tokens.saveRefreshToken(token('ram', 9999));
  server.answers.RefreshTokens = () => ({ errors: [{ message: 'Refresh token expired' }] });
  const both = Promise.allSettled([tokens.refreshAccessToken(), tokens.refreshAccessToken()]);
  await jest.advanceTimersByTimeAsync(10);
  const [ran, waited] = await both;
  expect(ran).toMatchObject({ status: 'rejected', reason: { message: 'Refresh token expired' } });
  expect(waited).toEqual({ status: 'fulfilled', value: null });
});

test('without a token the operation goes out empty, and a refusal leads to one refresh and one more sending', async () => {
  const { tokens, ask, sent } = start();
  await tokens.saveRefreshToken(token('ram', 9999));
  const answer = ask();
  await jest.advanceTimersByTimeAsync(10);
  expect((await answer).data).toEqual({ getMyFeedAvatar: 'ram' });
  expect(sent('GetMyFeedAvatar').map(({ headers }) => headers.authorization)).toEqual([
    '',
    `Bearer ${tokens.getAccessToken()}`,
  ]);
  expect(sent('RefreshTokens')).toHaveLength(1);
  expect(sent('GetMyFeedAvatar')[0]?.headers).not.toHaveProperty('x-academic-year-id');
});

test.each([
  ['a refusal forgets the sign-in', 'Refresh token expired', false, undefined],
  ['a reused token too', 'refresh token reuse detected', false, undefined],
  ['a passing fault keeps it', 'Invalid refresh token', true, 'kept'],
  ['a lost connection keeps it', new TypeError('Network request failed'), true, 'kept'],
])('at start: %s', async (_, failure, transient, kept) => {
  const { server, tokens, stored } = start();
  const refresh = token('ram', 9999);
  await tokens.saveRefreshToken(refresh);
  server.answers.RefreshTokens = () => (failure instanceof Error ? failure : { errors: [{ message: failure }] });
  const valid = tokens.initializeAuth();
  await jest.advanceTimersByTimeAsync(100);
  expect(await valid).toBe(false);
  expect(tokens.authInitState.transientFailure).toBe(transient);
  expect(stored.get('refreshToken')).toBe(kept && refresh);
});

test('answers that are no answers reach the caller as failures and leave good rows in the cache', async () => {
  const { server, tokens, ask } = start();
  const { cache } = require('./client') as typeof import('./client');
  tokens.setAccessToken(token('ram', 9999));
  const run = async () => {
    const answer = ask();
    await jest.advanceTimersByTimeAsync(61_000);
    return answer.catch((error) => ({ error }));
  };
  expect((await run()).error).toBeUndefined();
  for (const bad of [
    '<html>Bad gateway</html>',
    '',
    { data: { getMyFeedAvatar: null }, errors: [{ message: 'Broken' }] },
    { errors: [{ message: 'No' }] },
  ]) {
    server.answers.GetMyFeedAvatar = () => bad;
    expect((await run()).error).toBeDefined();
    expect(cache.readQuery({ query: GET_MY_FEED_AVATAR })).toEqual({ getMyFeedAvatar: 'ram' });
  }
  delete server.answers.GetMyFeedAvatar;
  server.delay = () => 3_600_000;
  expect((await run()).error).toMatchObject({ name: 'TimeoutError' });
});
