/*
 * Plays sign-ins, restarts and sign-outs through the app's own AuthProvider, client, cache and
 * token modules, with a fake server, replaced phone storage and fake time. `start` loads the
 * modules anew, as a launch of the app does, while the storage stays, so a second call in a test
 * is a restart. Time moves only through `pass`: a test begins an operation, lets time pass, and
 * then awaits the result. The last test mixes these steps in random orders and looks for data or
 * tokens that reach the wrong person.
 */
import { GET_MY_FEED_AVATAR } from '@/api/shared';
import { SAVE_PUSH_SUBSCRIPTION } from './signInOperations';
import { fakeServer, token, userOf } from './testing/server';

jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/documents', () => require('./testing/stores').documents);
// Saving or removing an account schedules the greetings again. With no sync running,
// `changeAccounts` goes straight on to this mocked one.
jest.mock('./reminders', () => ({
  runningSync: () => undefined,
  syncDailyMorningNotifications: jest.fn(async () => ({ scheduledCount: 0 })),
}));
/**
 * An object and not a plain value, since the mock below is built again after each reset of the
 * modules, and must still share the place with the tests.
 */
const place = { at: ['(splash)'] };
jest.mock('./place', () => ({
  currentSegments: () => place.at,
  // The start of the app leads to the home screen only from a public place, so each test begins on
  // the splash.
  isPublic: ([first]: string[]) => first === '(splash)' || first === 'auth',
  keepPlaceOf: () => {},
  startAgainAt: jest.fn((route: string) => {
    // Turns "/auth/login" into ['auth', 'login']; the filter drops the empty part before the first
    // slash.
    place.at = route.split('/').filter(Boolean);
  }),
}));

beforeEach(() => {
  jest.resetModules();
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // The tests call the operations outside of React, as the app does, so its warnings about `act` don't count.
  const report = console.error;
  jest.spyOn(console, 'error').mockImplementation((...words) => String(words[0]).includes('act(') || report(...words));
  place.at = ['(splash)'];
  // A global outlives `jest.resetModules`, so it has to be emptied by hand, or one test would pass
  // it on to the next.
  Object.assign(globalThis, { phone: undefined });
});

/** Starts the app. A second call restarts it on the same phone. */
async function start(server = fakeServer()) {
  // Variables of the modules, such as `accountsLoaded` and the store in auth.tsx, begin again as
  // in a new process. What follows is loaded with `require` after this line, so that the provider
  // and the test library share one copy of React.
  jest.resetModules();
  const time = Date.now();
  const { renderHook } =
    require('@testing-library/react-native/pure') as typeof import('@testing-library/react-native/pure');
  // Loading the library has turned the clock back.
  jest.setSystemTime(time);
  const { AuthProvider, useAuth } = require('./auth') as typeof import('./auth');
  const { client } = require('./client') as typeof import('./client');
  const { cache, restorePersistedCache } = require('./cache') as typeof import('./cache');
  const { getValidAccessToken } = require('./tokens') as typeof import('./tokens');
  const { signInNumber } = require('@/data/signIn') as typeof import('@/data/signIn');
  const stores = require('./testing/stores') as typeof import('./testing/stores');
  server.install();
  let restored = false;
  restorePersistedCache().then(() => {
    restored = true;
  });
  // Awaiting the promise directly could hang, since its work may wait for a timer and the clock
  // stands still here. So time moves in steps of 50 ms until the flag is set.
  while (!restored) await pass(50);
  const { pressed } = require('@/ui/Press') as typeof import('@/ui/Press');
  const press = () => pressed.next();
  const { result, unmount } = await renderHook(useAuth, { wrapper: AuthProvider });
  // Reads the latest render at each call. A value kept from an earlier call would show the old
  // state.
  const auth = () => result.current;
  return { server, client, cache, stores, getValidAccessToken, signInNumber, unmount, auth, press };
}

/**
 * Moves the fake clock and lets promises settle between the timers. `act` is loaded at each call,
 * because after a reset of the modules the earlier copy belongs to the app before.
 */
const pass = async (time: number) => {
  const { act } = require('@testing-library/react-native/pure') as typeof import('@testing-library/react-native/pure');
  await act(() => jest.advanceTimersByTimeAsync(time));
};

/**
 * Loaded at each call too, so that it reads the store of the app that runs now and not of one
 * before a restart.
 */
const dialogs = () => (require('@/ui/dialogs') as typeof import('@/ui/dialogs')).useDialogs.getState().open;
const toastText = () => (require('@/ui/toast') as typeof import('@/ui/toast')).useToast.getState().shown?.text;

/** A phone on which somebody signed in before. */
async function store(user: string) {
  // Call this before `start`: the session check reads these records soon after the provider
  // mounts. The test has no app yet, so the storage module is loaded here.
  const { secureStore } = require('./testing/stores') as typeof import('./testing/stores');
  await secureStore.setItemAsync('refreshToken', token(user, 86_400));
  await secureStore.setItemAsync('userDetails', JSON.stringify({ id: user, role: 'Teacher' }));
}

const credentials = (uniqueId: string, password = 'right') => ({ uniqueId, password, source: 'Teacher' });

test('signs in, comes back after a restart, and leaves nothing after the sign-out but the saved account', async () => {
  const first = await start();
  // The session check waits 50 ms, finds no stored person and ends, so 100 ms are enough.
  await pass(100);
  expect(first.auth().isInitializing).toBe(false);
  // Not awaited here: a login ends with a pause of 50 ms, which would never be over while the
  // clock stands still.
  const result = first.auth().login(credentials('ram'));
  await pass(100);
  expect(await result).toMatchObject({ requiresSchoolSelection: false, user: { id: 'ram' } });
  expect(first.server.requests[0]?.headers).toMatchObject({ authorization: '' });
  await first.client.query({ query: GET_MY_FEED_AVATAR });
  // The cache reaches the phone's storage with a delay. The minute lets that happen before the app
  // ends.
  await pass(60_000);
  expect([...first.stores.documents.files.values()].join()).toContain('"getMyFeedAvatar":"ram"');
  first.unmount();

  const again = await start(first.server);
  // `start` restores the cache before it mounts the provider, so the answer is there before the
  // stored sign-in has been checked.
  expect(again.cache.readQuery({ query: GET_MY_FEED_AVATAR })).toEqual({ getMyFeedAvatar: 'ram' });
  // Covers the pause of 50 ms before the check and that of 500 ms between signing in and opening
  // the home screen.
  await pass(700);
  expect(again.auth()).toMatchObject({ isAuthenticated: true, userDetails: { id: 'ram' } });
  expect(place.at).toEqual(['(TeacherTabs)']);

  again.auth().logout();
  await pass(2_000);
  expect(again.auth()).toMatchObject({ isAuthenticated: false, userDetails: null, isInitializing: false });
  expect(again.auth().savedCredentials).toMatchObject([
    { uniqueId: 'ram', password: 'right', source: 'Teacher', authId: 'ram' },
  ]);
  expect(place.at).toEqual(['auth', 'login']);
  expect(again.cache.extract()).toEqual({});
  expect([...again.stores.documents.files.values()]).toEqual([]);
  expect(again.stores.secureStore.get('refreshToken')).toBeUndefined();
  expect(again.stores.secureStore.get('userDetails')).toBeUndefined();
});

test.each([
  [
    'is refused',
    { errors: [{ message: 'Refresh token expired' }] },
    'Your session has expired. Please login again.',
    200,
  ],
  ['takes too long', null, 'Session initialization timed out. Please login again.', 10_100],
])('a stored sign-in that %s ends on the login screen with the reason', async (_, answer, reason, time) => {
  const server = fakeServer();
  await store('ram');
  // Without an answer in the table the server is slow instead. The limit of 10 seconds starts
  // after the first 50 ms, so it ends at about 10,050 ms: after 10,100 ms the message is there,
  // long before the answer at 20,000 ms.
  if (answer) server.answers.RefreshTokens = () => answer;
  else server.delay = () => 20_000;
  const { auth, stores } = await start(server);
  await pass(time);
  expect(toastText()).toBe(reason);
  await pass(1_000);
  expect(place.at).toEqual(['auth', 'login']);
  expect(auth().isAuthenticated).toBe(false);
  expect(stores.secureStore.get('refreshToken')).toBeUndefined();
});

test.each([
  ['a lost connection', () => new TypeError('Network request failed')],
  ['a broken server', () => '<html>Bad gateway</html>'],
])('%s at start keeps the stored sign-in for the next start', async (_, answer) => {
  const server = fakeServer();
  await store('ram');
  server.answers.RefreshTokens = answer;
  const { auth, stores } = await start(server);
  // Longer than the limit of 10 seconds. The check has ended by then and cleared its timer, so no
  // message about a timeout may appear and the token stays.
  await pass(12_000);
  expect(auth()).toMatchObject({ isAuthenticated: false, isInitializing: false });
  expect(toastText()).toBeUndefined();
  expect(place.at).toEqual(['(splash)']);
  expect(stores.secureStore.get('refreshToken')).toBeDefined();
});

test('damaged records on the phone never keep the app from starting', async () => {
  const { secureStore, documents } = require('./testing/stores') as typeof import('./testing/stores');
  await secureStore.setItemAsync('userDetails', '{');
  await secureStore.setItemAsync('savedCredentials', 'no list');
  await secureStore.setItemAsync('activeAcademicYear', '[');
  // The first text isn't JSON at all. The others can be parsed but have the wrong shape: null, a
  // list, and an object whose `data` is a number.
  for (const text of ['{', 'null', '[]', '{"data":7,"owner":""}']) {
    // Written again in each round, since a start that ends in a sign-out also removes the stored
    // cache.
    await documents.writeDocument('query-cache', 'query-cache-persist.json', text);
    const { auth, cache } = await start();
    expect(cache.extract()).toEqual({});
    await pass(2_000);
    expect(auth()).toMatchObject({ isAuthenticated: false, isInitializing: false, savedCredentials: [] });
  }
  const { auth } = await start();
  await pass(100);
  const result = auth().login(credentials('sita'));
  await pass(200);
  expect(await result).toMatchObject({ user: { id: 'sita' } });
});

test('a new sign-in ends a restore that still runs', async () => {
  const server = fakeServer();
  await store('ram');
  // The restore asks at about 50 ms and gets its answer after 8 seconds. The login begins at 4
  // seconds and takes a new sign-in number, so that late answer no longer counts. The 20 seconds
  // below go past both the answer and the 10-second limit of the restore.
  server.delay = () => 8_000;
  const { auth, cache } = await start(server);
  await pass(4_000);
  server.delay = () => 0;
  const result = auth().login(credentials('sita'));
  await pass(20_000);
  expect(await result).toMatchObject({ user: { id: 'sita' } });
  expect(auth()).toMatchObject({ isAuthenticated: true, userDetails: { id: 'sita' } });
  expect(cache.extract()).toEqual({});
});

test('a wrong password stores nothing and gives null; a lost connection is an error', async () => {
  const { auth, server, stores } = await start();
  await pass(100);
  const refused = auth().login(credentials('ram', 'wrong'));
  await pass(100);
  expect(await refused).toBeNull();
  server.answers.MobileLogin = () => new TypeError('Network request failed');
  // The error is caught at once. The login fails while time passes, before anything awaits it, and
  // would otherwise count as an unhandled rejection.
  const failed = auth()
    .login(credentials('ram'))
    .catch((error: Error) => error.message);
  await pass(100);
  expect(await failed).toBe('Network request failed');
  server.delay = () => 300_000;
  const silent = auth()
    .login(credentials('ram'))
    .catch((error: Error) => error.message);
  // The login has a shorter patience than other mutations. It must have given up by now, though
  // the answer would take 300 seconds.
  await pass(30_100);
  expect(auth().loginLoading).toBe(false);
  expect(await silent).toMatch(/takes too long/);
  server.delay = () => 0;
  // A choice of school comes back before anything is stored, and null for the schools becomes an
  // empty list.
  server.answers.MobileLogin = () => ({ data: { mobileLogin: { requiresSchoolSelection: true, schools: null } } });
  const choice = auth().login(credentials('ram'));
  await pass(100);
  expect(await choice).toEqual({ requiresSchoolSelection: true, schools: [] });
  expect(stores.secureStore.get('userDetails')).toBeUndefined();
  expect(auth()).toMatchObject({ isAuthenticated: false, savedCredentials: [] });
});

test('when the sign-in has ended, the person can go on reading, and goes to the login when they want', async () => {
  const { auth, client, server, stores, press } = await start(fakeServer({ accessSeconds: 125 }));
  await pass(100);
  auth().login(credentials('ram'));
  await pass(10_000);
  // `login` opens no screen itself, so the test puts the person on their home screen.
  place.at = ['(TeacherTabs)'];
  const ask = async () => {
    const answer = client.query({ query: GET_MY_FEED_AVATAR, fetchPolicy: 'network-only' });
    await pass(100);
    return (await answer).error;
  };
  // From here on no new access token can be had. The present one is about 10 of its 125 seconds
  // old, so the next query still works and nobody is asked anything.
  server.answers.RefreshTokens = () => ({ errors: [{ message: 'refresh token reuse detected' }] });
  expect(await ask()).toBeUndefined();
  expect(dialogs()).toEqual([]);

  // Now about 130 seconds have passed since the login, more than the 125 of the access token.
  await pass(120_000);
  server.answers.GetMyFeedAvatar = () => ({ errors: [{ message: 'Unauthenticated' }] });
  press();
  expect(await ask()).toMatchObject({ message: 'Session expired. Please log in again.' });
  expect(dialogs()).toMatchObject([{ title: 'Session Expired' }]);
  // 0 is "Not Now": the person stays signed in, and the next failing query opens no second dialog,
  // since `isAsked` stays set until a press.
  dialogs()[0]?.answer(0);
  await ask();
  expect(dialogs()).toEqual([]);
  expect(auth().isAuthenticated).toBe(true);
  expect(place.at).toEqual(['(TeacherTabs)']);

  await pass(1_000);
  // This press clears `isAsked`, so the failing query after it opens the dialog again. There 1 is
  // "Log In", which signs out but keeps the saved account.
  press();
  await ask();
  dialogs()[0]?.answer(1);
  await pass(100);
  expect(place.at).toEqual(['auth', 'login']);
  expect(auth()).toMatchObject({ isAuthenticated: false, savedCredentials: [{ uniqueId: 'ram' }] });
  expect(stores.secureStore.get('refreshToken')).toBeUndefined();
});

test("a refused login is an error with the server's message, but wrong credentials give null", async () => {
  const { auth, server } = await start();
  await pass(100);
  const refusedWith = async (message: string) => {
    // Null is the result only if every message speaks of credentials, a password or missing
    // authorization. "Too many attempts" doesn't, so it is thrown with its own words.
    server.answers.MobileLogin = () => ({ data: { mobileLogin: null }, errors: [{ message }] });
    const result = auth()
      .login(credentials('ram'))
      .catch((error: Error) => error.message);
    await pass(100);
    return result;
  };
  expect(await refusedWith('Too many attempts. Wait a minute.')).toBe('Too many attempts. Wait a minute.');
  expect(await refusedWith('Invalid credentials')).toBeNull();
});

test('a registration takes the place of the stored sign-in only once it is accepted', async () => {
  const server = fakeServer();
  await store('ram');
  // A lost connection leaves ram's token on the phone without signing him in, which is the state
  // that the registration starts from.
  server.answers.RefreshTokens = () => new TypeError('Network request failed');
  const { auth, stores } = await start(server);
  await pass(1_000);
  const kept = stores.secureStore.get('refreshToken');
  const register = async (answer: object) => {
    server.answers.Register = () => answer as Error;
    const user = auth()
      .register('asmita@school.np', 'secret', 'Asmita')
      .catch((error: Error) => error.message);
    await pass(100);
    return user;
  };
  // `register` begins a new sign-in only after an accepted answer. So neither a refusal, which
  // gives null, nor a lost connection, which throws, touches the stored token.
  expect(await register({ data: { register: null }, errors: [{ message: 'Taken' }] })).toBeNull();
  expect(await register(new TypeError('Network request failed'))).toBe('Network request failed');
  expect(stores.secureStore.get('refreshToken')).toBe(kept);
  expect(kept).toBeDefined();

  const user = { id: 'asmita', email: null, name: null, role: 'Student' };
  expect(await register({ data: { register: { user, token: token('asmita', 900) } } })).toEqual(user);
  expect(auth()).toMatchObject({ isAuthenticated: true, userDetails: user });
  // A registration brings no refresh token, and ram's has been removed. Otherwise the next start
  // would use his token for asmita.
  expect(stores.secureStore.get('refreshToken')).toBeUndefined();
});

test('the phone saves ten accounts, the newest first and one for each person, and none for a person who does not want it', async () => {
  const { auth, server, stores } = await start();
  await pass(100);
  // Twelve logins of eleven people. When k comes, the list is full and a drops out at the end; the
  // second login of b moves it from the last place to the first.
  for (const id of ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j', 'k', 'b']) {
    const result = auth().login(credentials(id));
    await pass(100);
    await result;
  }
  const ids = () =>
    JSON.parse(stores.secureStore.get('savedCredentials') ?? '[]').map((one: { uniqueId: string }) => one.uniqueId);
  expect(ids()).toEqual(['b', 'k', 'j', 'i', 'h', 'g', 'f', 'e', 'd', 'c']);
  const removed = auth().removeSavedCredential('k');
  await pass(10);
  await removed;
  expect(ids()).toHaveLength(9);

  // This person doesn't want to be remembered. Their account was saved under another name before, and goes too.
  const { authId } = JSON.parse(stores.secureStore.get('savedCredentials') ?? '')[0];
  const user = { id: authId, name: null, role: 'Teacher' };
  server.answers.MobileLogin = () => ({
    data: {
      mobileLogin: {
        requiresSchoolSelection: false,
        user,
        access_token: token('b', 900),
        refresh_token: token('b', 900),
      },
    },
  });
  // The name "another" matches no saved account, but the `authId` is that of b, so b is removed.
  // With k gone before, eight of the ten remain.
  const result = auth().login(credentials('another'), false);
  await pass(100);
  expect(await result).toMatchObject({ user: { id: authId } });
  expect(ids()).toEqual(['j', 'i', 'h', 'g', 'f', 'e', 'd', 'c']);
});

// Sign-ins, sign-outs, slow or lost answers and restarts come in a random order. Nobody may see or send anything as another person. While
// the access token is valid, nobody may be signed out, and no refresh token may be sent twice.
test.each(Array.from({ length: 30 }, (_, at) => [at + 1]))(
  "nobody gets another person's data, random order %i",
  async (seed) => {
    // A generator with a seed, so a failing order can be repeated by its number. `Math.imul`
    // multiplies within 32 bits, and `>>> 0` makes the result non-negative, so `random(5)` gives 0
    // to 4.
    let state = seed * 2_654_435_761;
    const random = (below: number) => {
      state = (Math.imul(state ^ (state >>> 15), 2_246_822_519) + 3_266_489_917) >>> 0;
      return state % below;
    };
    const server = fakeServer({ accessSeconds: 125, delay: () => [0, 5, 300, 3_000, 9_000][random(5)] as number });
    // Only 0 and 1 of the six draws hit an entry; the other four give undefined.
    server.fate = () => (['dead', 'lost'] as const)[random(6)];
    let app = await start(server);
    app.stores.slowness.time = () => [0, 0, 1, 40, 400][random(5)] as number;
    // Failures are collected and compared at the end. An `expect` inside the callbacks below would
    // throw into their empty `catch` and go unnoticed.
    const failures: string[] = [];
    const beforeRestart = new Set<string>();

    for (let step = 0; step < 40; step++) {
      const { auth, client, cache, getValidAccessToken, signInNumber } = app;
      // The person at the beginning of the step. The callbacks compare with this one, even if
      // somebody else has signed in by the time the answer comes.
      const me = auth().userDetails?.id;
      const action = random(9);
      if (random(2)) app.press();
      const leaves = random(2);
      // A login ends the present sign-in too, even with a wrong password, so actions 0 to 2 may
      // sign the person out. So may "Log In" in an open dialog. After other steps a missing person
      // is a failure.
      const isLeaving = action < 3 || (leaves === 1 && dialogs().length > 0);
      for (const { answer } of dialogs()) answer(leaves);
      if (action < 2)
        auth()
          .login(credentials(['ram', 'sita', 'hari'][random(3)] as string, random(6) ? 'right' : 'wrong'))
          .catch(() => {});
      else if (action === 2) auth().logout();
      else if (action === 3 && random(3) === 0) {
        app.unmount();
        // An app that ends during a refresh can only send the same token again.
        for (const token of server.sentTokens) beforeRestart.add(token);
        place.at = ['(splash)'];
        app = await start(server);
        continue;
      } else if (me && action < 6) {
        client
          .query({ query: GET_MY_FEED_AVATAR, fetchPolicy: 'network-only' })
          .then(({ data }) => {
            const mine = (data as { getMyFeedAvatar?: string } | undefined)?.getMyFeedAvatar;
            if (mine && mine !== me) failures.push(`${me} was shown the data of ${mine}`);
          })
          .catch(() => {});
      } else if (me && action < 8) {
        // A mutation may go out long after its screen was closed.
        const change = {
          mutation: SAVE_PUSH_SUBSCRIPTION,
          variables: { userId: me, subscription: '' },
          context: { owner: signInNumber() },
        };
        // After 9 seconds another person may be signed in. The `owner` in the context is the
        // number of the sign-in that made the change, and the check of the requests below finds a
        // change that went out as somebody else.
        setTimeout(() => client.mutate(change).catch(() => {}), [0, 500, 9_000][random(3)]);
      } else if (me)
        getValidAccessToken()
          .then((token) => {
            if (token && userOf(token) !== me) failures.push(`${me} got the token of ${userOf(token)}`);
          })
          .catch(() => {});
      await pass([0, 3, 60, 600, 4_000, 40_000][random(6)] as number);

      const seen = (cache.extract().ROOT_QUERY as { getMyFeedAvatar?: string } | undefined)?.getMyFeedAvatar;
      const now = auth().userDetails?.id;
      if (me && !now && !isLeaving) failures.push(`${me} was signed out at step ${step}`);
      if (now && seen && seen !== now) failures.push(`${now} sees the data of ${seen} at step ${step}`);
      // `splice` empties the list, so each request is checked once. One without a user was sent as
      // nobody and doesn't count.
      for (const { operation, variables, user } of server.requests.splice(0))
        if (operation === 'SavePushSubscription' && user && user !== variables.userId)
          failures.push(`${variables.userId} sent as ${user}`);
    }
    // Lets the slowest answers and the delayed changes arrive before the final checks.
    await pass(120_000);
    expect(failures).toEqual([]);
    expect(server.early.filter((token) => !beforeRestart.has(token))).toEqual([]);

    // What the phone has stored belongs to the person who is signed in.
    const { auth, stores } = app;
    const user = JSON.parse(stores.secureStore.get('userDetails') ?? 'null');
    const refresh = stores.secureStore.get('refreshToken');
    if (auth().isAuthenticated) expect(user?.id).toBe(auth().userDetails?.id);
    // Holds even if nobody is signed in now, since the next start reads both records together. A
    // token without a stored person fails here too, because `user?.id` is then undefined.
    if (refresh) expect(userOf(refresh)).toBe(user?.id);
  },
);
