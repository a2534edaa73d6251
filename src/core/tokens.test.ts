/*
 * Runs the token module and the GraphQL client against a fake server, with stores in memory and a
 * clock that the tests move by hand. `start` loads fresh modules and hands out the means to ask,
 * to press and to see what was sent. Time stands still unless a test moves it. So a request is
 * begun first, then the clock is advanced, and only then is the answer awaited; awaited earlier,
 * it could hang. The checks look mainly at how often a refresh token goes out, what the store
 * holds afterwards and which error the caller gets.
 */
import { GET_MY_FEED_AVATAR } from '@/api/shared';
import { SAVE_PUSH_SUBSCRIPTION } from './signInOperations';
import { fakeServer, token } from './testing/server';

jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/documents', () => require('./testing/stores').documents);

beforeEach(() => {
  // The token module keeps the tokens, the running refresh and its listeners in module variables.
  // Without the reset they would pass from one test to the next.
  jest.resetModules();
  jest.useFakeTimers({ now: new Date('2027-01-01T06:00:00Z') });
});

/**
 * The store is emptied before the token module loads. `Press` has to come from the same set of
 * modules, or `press` would not reach the `allowRetry` that the token module has subscribed.
 */
function start() {
  const server = fakeServer();
  const stores = require('./testing/stores') as typeof import('./testing/stores');
  stores.secureStore.clear();
  const tokens = require('./tokens') as typeof import('./tokens');
  const { client } = require('./client') as typeof import('./client');
  const ask = () => client.query({ query: GET_MY_FEED_AVATAR, fetchPolicy: 'network-only' });
  const sent = (operation: string) => server.requests.filter((request) => request.operation === operation);
  const { pressed } = require('@/ui/Press') as typeof import('@/ui/Press');
  const press = () => pressed.next();
  return { server, tokens, ask, sent, press, stored: stores.secureStore };
}

// The limit is two minutes, and the comparison is strict: 120 seconds left are not less than 120,
// but 119 are. A token without an end has no `exp` and counts as valid; one that can't be decoded
// counts as expired.
test.each([
  ['two minutes left', 120, false],
  ['a second less', 119, true],
  ['no end', null, false],
])('whether an access token with %s expires soon', (_, seconds, ending) => {
  const { tokens } = start();
  expect(tokens.isTokenExpiredOrExpiringSoon(token('ram', seconds))).toBe(ending);
  expect(tokens.isTokenExpiredOrExpiringSoon('no token')).toBe(true);
});

const DAY = 86_400_000;
test.each([
  ['is right', 0],
  ['is a second ahead', 1000],
  ['is a minute behind', -60_000],
  ['is a day ahead', DAY],
  ['is a day behind', -DAY],
])("today is the school's day, and begins only once, by a clock that %s", (_, ahead) => {
  const { tokens } = start();
  const { kathmanduTodayKey } = require('./schoolTime') as typeof import('./schoolTime');
  // A minute before midnight in Kathmandu
  const evening = Date.parse('2027-01-01T18:14:00Z');
  jest.setSystemTime(evening + ahead);
  const days: string[] = [];
  // Sixty tokens, one every three seconds. The clock that is a minute behind needs the whole three
  // minutes: a lead below two minutes is not corrected, so this phone reaches midnight only after
  // 120 seconds instead of 60.
  for (let second = 0; second < 180; second += 3) {
    // Each token comes after another time, and some only after minutes.
    const [there, back] = [(second * 7) % 11, second % 4 ? 0 : 200];
    const made = Math.floor(evening / 1000) + second - back;
    tokens.setAccessToken(`.${btoa(JSON.stringify({ iat: made }))}.`, Date.now() - (there + back) * 1000);
    days.push(kathmanduTodayKey());
    jest.advanceTimersByTime(3000);
  }
  expect(days).toEqual([...days].sort());
  expect([days[0], days.at(-1)]).toEqual(['2027-01-01', '2027-01-02']);

  // No token comes any more. The phone sleeps over the next two nights, and then somebody puts its clock right.
  for (const [hours, day] of [
    [16, '2027-01-02'],
    [32, '2027-01-03'],
  ] as const) {
    // Sixteen hours after 23:59 it is 15:59 on the 2nd, and after 32 hours it is 07:59 on the 3rd.
    jest.setSystemTime(evening + hours * 3_600_000 + ahead);
    expect(kathmanduTodayKey()).toBe(day);
  }
  // The lead found earlier must not be applied to the corrected clock: a phone that was a day
  // ahead would show the 2nd, and one that was a day behind the 4th.
  jest.setSystemTime(evening + 32 * 3_600_000);
  expect(kathmanduTodayKey()).toBe('2027-01-03');
});

test('five requests with an ending token cause one refresh and share its token', async () => {
  const { server, tokens, ask, sent, stored } = start();
  tokens.setAccessToken(token('ram', 60));
  // By this phone's clock the refresh token has expired. It is sent anyway, since only the server knows.
  await tokens.saveRefreshToken(token('ram', -9999));
  // They start together, so the first begins the refresh and the others find it in `running`.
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
  // There is no access token to fall back on, so the short patience of six seconds doesn't apply,
  // and the answer after seven is still awaited.
  const soon = tokens.getValidAccessToken();
  await jest.advanceTimersByTimeAsync(7_100);
  expect(await soon).toBe(tokens.getAccessToken());

  server.delay = () => 70_000;
  // A forced renewal gives up after 66 seconds, but the request itself goes on until its answer at
  // 70. The `catch` is attached now, since the failure comes while the clock is being moved.
  const late = tokens.getValidAccessToken(true).catch((error) => error.message);
  await jest.advanceTimersByTimeAsync(66_500);
  expect(await late).toBe('Refresh request still pending');
  // This call joins the request that still runs. A new one would send the same token again.
  const waiting = tokens.refreshAccessToken();
  const before = tokens.getAccessToken();
  await jest.advanceTimersByTimeAsync(4_000);
  expect(await waiting).toBe(tokens.getAccessToken());
  expect(tokens.getAccessToken()).not.toBe(before);
  expect(sent('RefreshTokens')).toHaveLength(2);
  expect(server.reused).toEqual([]);
  expect(stored.get('refreshToken')).not.toBe(first);
});

test('a refresh that never ends is given up in time, and a token that could not be stored is used all the same', async () => {
  const { server, tokens, sent, press, stored } = start();
  const { slowness } = require('./testing/stores') as typeof import('./testing/stores');
  await tokens.saveRefreshToken(token('ram', 9999));
  server.delay = () => 3_600_000;
  const dead = tokens.refreshAccessToken().catch((error) => error.message);
  await jest.advanceTimersByTimeAsync(300_000);
  expect(await dead).toBe('Refresh request still pending');
  // The same token goes out a second time here on purpose, so the server's list of sent tokens is
  // emptied; `reused` has to be empty at the end.
  server.sentTokens.clear();
  server.delay = () => 0;
  press();
  const first = stored.get('refreshToken');
  // Every store call that waits now fails before it changes anything. The new refresh token is
  // then held only in memory, and the second round must send that one, not the used one in the
  // store.
  slowness.time = () => {
    throw new Error('The phone is full');
  };
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  for (const _ of [1, 2]) {
    const next = tokens.refreshAccessToken();
    await jest.advanceTimersByTimeAsync(10);
    expect(await next).toBe(tokens.getAccessToken());
  }
  // `slowness` lives on `globalThis` and survives the module reset. Left as it was, it would make
  // the stores fail in the tests that follow.
  slowness.time = () => 0;
  expect(stored.get('refreshToken')).toBe(first);
  expect(sent('RefreshTokens')).toHaveLength(3);
  expect(server.reused).toEqual([]);
});

test.each([
  ['has never arrived', 'dead', 'ram'],
  ['was turned away by a proxy', 'turned away', 'ram'],
  ['was used up', 'lost', undefined],
] as const)(
  'a refresh token whose answer got lost goes out again when the access token has ended and somebody presses something: it %s',
  async (_, fate, seen) => {
    const { server, tokens, ask, sent, press } = start();
    const over = jest.fn();
    tokens.whenLoginNeeded(over);
    // A hundred seconds are few enough to ask for a renewal but enough to be valid. So both
    // requests in the loop fail to renew and then use the old token. The presses change nothing
    // while that token is valid.
    tokens.setAccessToken(token('ram', 100));
    await tokens.saveRefreshToken(token('ram', 9999));
    server.fate = () => fate;
    const run = async () => {
      const answer = ask();
      await jest.advanceTimersByTimeAsync(10);
      return answer;
    };
    for (const _ of [1, 2]) {
      expect((await run()).data).toEqual({ getMyFeedAvatar: 'ram' });
      press();
    }
    server.fate = () => undefined;
    server.answers.GetMyFeedAvatar = ({ user }) =>
      sent('RefreshTokens').length > 1 && user
        ? { data: { getMyFeedAvatar: user } }
        : { errors: [{ message: 'Unauthenticated' }] };
    await jest.advanceTimersByTimeAsync(100_000);
    // No press has come since the access token ended, so `requestTokens` still finds the mark that
    // its token was sent, and throws before it sends anything.
    expect((await run()).error?.message).toBe('Your sign-in could not be renewed.');
    expect(sent('GetMyFeedAvatar')).toHaveLength(2);
    // The clock was an hour ahead, and somebody puts it right.
    jest.setSystemTime(Date.now() - 3_600_000);
    expect((await run()).error?.message).toBe('Your sign-in could not be renewed.');
    expect(sent('RefreshTokens')).toHaveLength(1);

    press();
    const { data, error } = await run();
    expect(data?.getMyFeedAvatar).toBe(seen);
    expect(error?.message).toBe(seen ? undefined : 'Session expired. Please log in again.');
    expect(over.mock.calls.length > 0).toBe(!seen);
    // A refused token is not sent again.
    press();
    await run();
    expect(sent('RefreshTokens')).toHaveLength(2);
  },
);

test('a school that refuses without a reason leads to the login at the second try, and a good sign-in still comes back', async () => {
  const { server, tokens, ask, press } = start();
  const over = jest.fn();
  tokens.whenLoginNeeded(over);
  tokens.setAccessToken(token('ram', -1));
  await tokens.saveRefreshToken(token('ram', 9999));
  const tap = async () => {
    press();
    // Two requests share one refresh and so get the same error object. `withoutToken` compares the
    // objects, so a 401 that reaches both counts once. Only the 401 of the next tap is a second
    // one.
    const answers = Promise.all([ask(), ask()]);
    await jest.advanceTimersByTimeAsync(10);
    return (await answers)[0].data?.getMyFeedAvatar;
  };
  server.fate = () => 'turned away';
  await tap();
  expect(over).not.toHaveBeenCalled();
  await tap();
  expect(over).toHaveBeenCalled();
  server.fate = () => undefined;
  expect(await tap()).toBe('ram');
});

test('a refresh that hangs holds up no request while the access token is valid; after that a press begins a new one', async () => {
  const { server, tokens, ask, sent, press } = start();
  tokens.setAccessToken(token('ram', 100));
  await tokens.saveRefreshToken(token('ram', 9999));
  server.delay = () =>
    server.requests.at(-1)?.operation === 'RefreshTokens' && sent('RefreshTokens').length === 1 ? 3_600_000 : 0;
  const first = ask();
  await jest.advanceTimersByTimeAsync(6_010);
  expect((await first).data).toEqual({ getMyFeedAvatar: 'ram' });
  const second = ask();
  // Patience is counted from the start of the refresh, not of the request. Its six seconds are
  // over, so this request gets the old token at once.
  await jest.advanceTimersByTimeAsync(10);
  expect((await second).data).toEqual({ getMyFeedAvatar: 'ram' });

  await jest.advanceTimersByTimeAsync(100_000);
  server.sentTokens.clear();
  // The access token has ended and the refresh is old enough by now, so the press drops the
  // hanging one together with its mark.
  press();
  const anew = ask();
  await jest.advanceTimersByTimeAsync(10);
  expect((await anew).data).toEqual({ getMyFeedAvatar: 'ram' });
  expect(sent('RefreshTokens')).toHaveLength(2);
});

test('the HTTP status 401 leads to a new access token, and to the login when it comes again', async () => {
  const { server, tokens, ask, sent } = start();
  const over = jest.fn();
  tokens.whenLoginNeeded(over);
  tokens.setAccessToken(token('ram', 900));
  await tokens.saveRefreshToken(token('ram', 9999));
  const run = async (refusals: number) => {
    // Each run counts down its own refusals: with 1 the second try succeeds, with 2 it is refused
    // as well.
    server.answers.GetMyFeedAvatar = () => (refusals-- > 0 ? 401 : { data: { getMyFeedAvatar: 'ram' } });
    const answer = ask();
    await jest.advanceTimersByTimeAsync(10);
    return answer;
  };
  expect((await run(1)).data).toEqual({ getMyFeedAvatar: 'ram' });
  expect(sent('RefreshTokens')).toHaveLength(1);
  expect(over).not.toHaveBeenCalled();
  expect((await run(2)).error?.message).toBe('Session expired. Please log in again.');
  expect(over).toHaveBeenCalled();
});

test('all who wait for the same refresh learn why it failed', async () => {
  const { server, tokens } = start();
  await tokens.saveRefreshToken(token('ram', 9999));
  // The order matters. After "Broken" the mark is taken back, and the token may go out again. An
  // expiry is kept as a refusal, and a later round would get that error without asking the server.
  for (const reason of ['Broken', 'Refresh token expired']) {
    server.answers.RefreshTokens = () => ({ errors: [{ message: reason }] });
    const both = Promise.allSettled([tokens.refreshAccessToken(), tokens.refreshAccessToken()]);
    await jest.advanceTimersByTimeAsync(10);
    expect(await both).toMatchObject(Array(2).fill({ status: 'rejected', reason: { message: reason } }));
  }
});

test('only a query carries the header that lets Android send it again', async () => {
  const { tokens, ask, sent } = start();
  const { client } = require('./client') as typeof import('./client');
  tokens.setAccessToken(token('ram', 900));
  const changed = client.mutate({ mutation: SAVE_PUSH_SUBSCRIPTION, variables: { userId: 'ram', subscription: '' } });
  const answers = Promise.all([ask(), changed]);
  await jest.advanceTimersByTimeAsync(10);
  await answers;
  expect(sent('GetMyFeedAvatar')[0]?.headers).toHaveProperty('repeatable');
  expect(sent('SavePushSubscription')[0]?.headers).not.toHaveProperty('repeatable');
});

test('a query goes out even without an access token; when it is refused, one refresh and a second try follow', async () => {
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

// Whether the stored sign-in goes depends on the words of the error, and the match is
// case-sensitive: "expired" and "reuse" are refusals, but "Invalid" with a capital is not.
test.each([
  ['an expired refresh token removes the stored sign-in', 'Refresh token expired', false, undefined],
  ['so does one that was used before', 'refresh token reuse detected', false, undefined],
  ['any other error keeps the sign-in', 'Invalid refresh token', true, 'kept'],
  ['a lost connection keeps the sign-in', new TypeError('Network request failed'), true, 'kept'],
  ['an expired certificate keeps the sign-in', new Error('fetch failed: The certificate has expired'), true, 'kept'],
  ['a 401 without a reason keeps the sign-in', 401, true, 'kept'],
])('at start: %s', async (_, failure, transient, kept) => {
  const { server, tokens, stored } = start();
  const refresh = token('ram', -9999);
  await tokens.saveRefreshToken(refresh);
  server.answers.RefreshTokens = () => (typeof failure === 'string' ? { errors: [{ message: failure }] } : failure);
  const valid = tokens.initializeAuth();
  await jest.advanceTimersByTimeAsync(100);
  expect(await valid).toBe(false);
  expect(tokens.authInitState.transientFailure).toBe(transient);
  expect(stored.get('refreshToken')).toBe(kept && refresh);
});

test.each([
  ['an answer', undefined],
  ['a failure', () => new TypeError('Network request failed')],
])(
  "a request of one person is not sent in the next one's name, who gets neither an answer nor a failure: after %s",
  async (_, outcome) => {
    const { server, tokens, ask, sent } = start();
    if (outcome) server.answers.GetMyFeedAvatar = outcome;
    const { client } = require('./client') as typeof import('./client');
    const { nextSignIn, signInNumber } = require('@/data/signIn') as typeof import('@/data/signIn');
    const owner = signInNumber();
    tokens.setAccessToken(token('ram', 9999));
    server.delay = () => 1_000;
    const asked = ask();
    await jest.advanceTimersByTimeAsync(10);
    // A new number alone makes the old tokens void: `tokens` sees that the held number no longer
    // stands and drops them, before the store is touched.
    nextSignIn();
    expect(tokens.getAccessToken()).toBeNull();
    tokens.setAccessToken(token('sita', 9999));
    // `owner` ties this mutation to the earlier sign-in, although it starts only in the next one.
    const changed = client.mutate({
      mutation: SAVE_PUSH_SUBSCRIPTION,
      variables: { userId: 'ram', subscription: '' },
      context: { owner },
    });
    await jest.advanceTimersByTimeAsync(2_000);
    for (const { data, error } of await Promise.all([asked, changed])) {
      expect(data ?? undefined).toBeUndefined();
      expect(error).toMatchObject({ name: 'AbortError' });
    }
    expect(sent('SavePushSubscription')).toEqual([]);
  },
);

test('null is left out of lists of rows and texts, and stays in lists of numbers', async () => {
  const { server, tokens } = start();
  const { client } = require('./client') as typeof import('./client');
  tokens.setAccessToken(token('ram', 9999));
  // A null row or text is dropped, but a null field inside a row stays. So does a null among
  // numbers, where leaving it out would shift the ones after it.
  server.answers.GetMyFeedAvatar = () => ({
    data: { getMyFeedAvatar: { rows: [null, { name: null, days: [1, null, 3] }, null], codes: [null, 'library'] } },
  });
  const answer = client.query({ query: GET_MY_FEED_AVATAR });
  await jest.advanceTimersByTimeAsync(10);
  expect((await answer).data?.getMyFeedAvatar).toEqual({
    rows: [{ name: null, days: [1, null, 3] }],
    codes: ['library'],
  });
});

test('unreadable and empty answers are failures, and leave the good rows in the cache', async () => {
  const { server, tokens, ask } = start();
  const { cache } = require('./cache') as typeof import('./cache');
  tokens.setAccessToken(token('ram', 9999));
  const run = async () => {
    const answer = ask();
    // This outlasts the client's time limit, which the last case needs. Six such runs take 366
    // seconds, so the access token is good throughout.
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
    // Not even an answer with null as its data may overwrite what the first run has cached.
    expect(cache.readQuery({ query: GET_MY_FEED_AVATAR })).toEqual({ getMyFeedAvatar: 'ram' });
  }
  delete server.answers.GetMyFeedAvatar;
  server.delay = () => 3_600_000;
  expect((await run()).error).toMatchObject({ name: 'TimeoutError' });
});
