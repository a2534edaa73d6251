/*
 * Mounts the year provider with the app's Apollo client and a fake server, and checks which
 * academic and fiscal year is active, what is stored and how often the years are asked for. The
 * tests share `server`, `years`, `mockAuth`, the client and the stores, so `beforeEach` puts these
 * back. A test first sets the stored year and the server's answers, then calls `start`, and reads
 * the state through `now()`. The clock is fake: a delayed answer arrives only when `pass` moves
 * the time on.
 */
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { AppState } from 'react-native';
import { GET_FISCAL_YEARS } from '@/api/calendar';
import { useAsk } from '@/data/ask';
import { nextSignIn } from '@/data/signIn';
import { useToast } from '@/ui/toast';
import { cache } from './cache';
import { client } from './client';
import { NetworkProvider, RefreshProvider, useAppRefresh, useNetworkStatus } from './refresh';
import { clearActiveYears, getActiveAcademicYear, saveActiveAcademicYear, saveActiveFiscalYear } from './storage';
import { fakeServer, token } from './testing/server';
import { slowness } from './testing/stores';
import { setAccessToken } from './tokens';
import { useActiveYears, useCurrentAcademicYear, YearProvider } from './years';

// Jest lifts these calls above the imports, so the factories load the fake stores with `require`
// and not through an imported name.
jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/documents', () => require('./testing/stores').documents);
/**
 * A mock factory may only use outer variables whose names begin with `mock`. The hook gives this
 * same object at each render, so a test that changes `isAuthenticated` must also render again.
 */
const mockAuth = { isAuthenticated: true, updateUserDetails: jest.fn(async () => null) };
jest.mock('./auth', () => ({ useAuth: () => mockAuth }));
let mockReport: (connected: boolean, reachable: boolean | null) => void;
// Keeps the provider's callback, so that a test can report a change of the connection later. The
// first report says connected with unknown reachability, which counts as online.
jest.mock('@/platform/network', () => ({
  watchConnection: (report: typeof mockReport) => {
    mockReport = report;
    report(true, null);
    return () => {};
  },
}));

const year = (academicYearId: string, isCurrent = false) => ({
  academicYearId,
  academicYear: academicYearId,
  startDateAD: null,
  isCurrent,
});
const server = fakeServer();
/**
 * The server's answer reads this variable at the time of the request, so a test that assigns a new
 * list changes the next answer.
 */
let years = [year('y1'), year('y2', true), year('y3')];

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2027-01-01T06:00:00Z') });
  server.install();
  // Emptied in place, as `asked` goes on reading this same array.
  server.requests.length = 0;
  server.delay = () => 0;
  server.answers.getAcademicYears = () => ({
    data: { getAcademicYears: { success: true, message: '', error: null, data: years } },
  });
  server.answers.GetEnabledFiscalYears = () => ({ data: { getEnabledFiscalYears: [] } });
  years = [year('y1'), year('y2', true), year('y3')];
  mockAuth.isAuthenticated = true;
  await client.clearStore();
  await clearActiveYears();
  setAccessToken(token('ram', 9999));
});

const wrapper = ({ children }: { children: ReactNode }) => (
  <ApolloProvider client={client}>
    <NetworkProvider>
      <YearProvider>
        <RefreshProvider>{children}</RefreshProvider>
      </YearProvider>
    </NetworkProvider>
  </ApolloProvider>
);
/**
 * Puts all hooks under test into one result. `current` and `shown` stay nested, because their own
 * `loading`, `error` and `data` would otherwise overwrite those of the provider. `shown` plays the
 * part of a screen with its own query.
 */
const useAll = () => ({
  ...useActiveYears(),
  current: useCurrentAcademicYear(),
  ...useAppRefresh(),
  ...useNetworkStatus(),
  shown: useAsk({ query: GET_FISCAL_YEARS }),
});
/**
 * The async variant lets promises run between the timers, and `act` applies the state changes that
 * follow from them.
 */
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

/**
 * `now` is a function because `result.current` is replaced at a new render; a value kept from
 * before would be stale.
 */
async function start() {
  const { result, rerender } = await renderHook(useAll, { wrapper });
  await pass(50);
  return { now: () => result.current, rerender };
}
const asked = () => server.requests.filter(({ operation }) => operation === 'getAcademicYears');

// The columns are the name, the stored year, the year that must be active, and the number of
// requests. `isCurrent: false` marks a choice by hand. So y1 stored with `true` or without the
// mark gives way to y2, and the change loads everything a second time. With nothing stored, y2 is
// only saved, which takes no second request.
test.each([
  ['a year chosen by hand stays', { academicYearId: 'y3', isCurrent: false }, 'y3', 1],
  ['the current year stays', { academicYearId: 'y2', isCurrent: true }, 'y2', 1],
  ['last year gives way to the current one', { academicYearId: 'y1', isCurrent: true }, 'y2', 2],
  ['last year gives way when the sign-in has stored its id', { academicYearId: 'y1' }, 'y2', 2],
  ['a year that is gone gives way', { academicYearId: 'y9', isCurrent: false }, 'y2', 2],
  ['without a stored year the current one is active', undefined, 'y2', 1],
])('%s', async (_, stored, active, times) => {
  // Must happen before the start, since the provider reads the store once for a sign-in and asks
  // the server only after that.
  if (stored) await saveActiveAcademicYear(stored);
  const { now } = await start();
  expect(now().activeAcademicYearId).toBe(active);
  expect(now().loading).toBe(false);
  expect(await getActiveAcademicYear()).toMatchObject({ academicYearId: active, isCurrent: active === 'y2' });
  // When the year has changed, everything is asked for again.
  expect(asked()).toHaveLength(times);
  // Without a stored year the only request went out before any year was known, so it has no such
  // header.
  expect(asked().at(-1)?.headers['x-academic-year-id']).toBe(stored && active);
});

// A choice by hand lasts only until the school itself enters the chosen year. From then on the app
// follows the school again.
test('an open app follows the school into the next year, also after a choice by hand', async () => {
  const { now } = await start();
  const enter = async (current: string) => {
    years = ['y1', 'y2', 'y3', 'y4'].map((id) => year(id, id === current));
    await act(() => now().refreshYears());
    await pass(10);
    return now().activeAcademicYearId;
  };
  await act(() => now().setActiveAcademicYear('y3'));
  expect(await enter('y2')).toBe('y3');
  // Now y3 is the current year, so it is stored again with `isCurrent: true` and no longer counts
  // as chosen by hand. Without this the last step would stay at y3 instead of going on to y4.
  expect(await enter('y3')).toBe('y3');
  // No year has this id, so the school names no current one, and the stored year stays.
  expect(await enter('none')).toBe('y3');
  expect(await enter('y4')).toBe('y4');
  expect(asked().at(-1)?.headers['x-academic-year-id']).toBe('y4');
});

test('an app that stands open over midnight enters the next year, however long the line is dead', async () => {
  AppState.currentState = 'active';
  // 23:50 in Kathmandu
  jest.setSystemTime(new Date('2027-01-01T18:05:00Z'));
  setAccessToken(token('ram', 9999));
  const { now } = await start();
  const count = asked().length;
  const usual = server.answers.getAcademicYears as () => { data: unknown };
  server.answers.getAcademicYears = () => new TypeError('Network request failed');
  // It is now 23:59 in Kathmandu, so the day has not changed and nothing new may be asked.
  await pass(9 * 60_000);
  expect(asked()).toHaveLength(count);
  years = [year('y2'), year('y3', true)];
  // Midnight passes while requests fail. The last list stays, and with it y2.
  await pass(60 * 60_000);
  expect(now().activeAcademicYearId).toBe('y2');
  server.answers.getAcademicYears = usual;
  // While the last request has failed for want of a connection, the app asks again each minute, so
  // a little more than a minute is enough. After the answer the hour below must stay quiet.
  await pass(61_000);
  expect(now().activeAcademicYearId).toBe('y3');
  const later = asked().length;
  await pass(60 * 60_000);
  expect(asked()).toHaveLength(later);
});

test("a fiscal year chosen by hand stays after a restart; otherwise the app follows the school's current one", async () => {
  const fiscal = (fiscalYearId: string, isActive: boolean) => ({
    fiscalYearId,
    nameAD: fiscalYearId,
    nameBS: null,
    startDateAD: null,
    endDateAD: null,
    isActive,
  });
  const answer = (current: string) => () => ({
    data: { getEnabledFiscalYears: ['f1', 'f2', 'f3'].map((id) => fiscal(id, id === current)) },
  });
  server.answers.GetEnabledFiscalYears = answer('f2');
  await saveActiveFiscalYear({ fiscalYearId: 'f1', isCurrent: false });
  // At each start the app stores the fiscal year of the person's record again.
  await saveActiveFiscalYear({ fiscalYearId: 'f1', fiscalYear: 'f1' });
  const { now } = await start();
  // The school's current year is f2, so f1 can only stay if the second save has left the mark
  // `isCurrent: false` in the store.
  expect(now().activeFiscalYearId).toBe('f1');

  // Choosing the current year stores it with `isCurrent: true`, so this choice doesn't hold the
  // app back when f3 becomes current.
  await act(() => now().setActiveFiscalYear('f2'));
  server.answers.GetEnabledFiscalYears = answer('f3');
  await act(() => now().refreshYears());
  await pass(10);
  expect(now().activeFiscalYearId).toBe('f3');
  // The person's record must get the new fiscal year also when the app changes it by itself.
  expect(mockAuth.updateUserDetails).toHaveBeenLastCalledWith({ fiscalYearId: 'f3', fiscalYear: 'f3' });
});

const refused = (message: string) => ({ success: false, message, error: null, data: null });
// With no list and nothing stored there is no active year, so the error must reach the screen. In
// the last case `success` is true, so its message 'Found.' is passed over for the general one.
test.each([
  ['no connection', new TypeError('Network request failed'), 'Network request failed'],
  ['a refusal', { data: { getAcademicYears: refused('Not today.') } }, 'Not today.'],
  ['errors', { errors: [{ message: 'Broken.' }] }, 'Broken.'],
  [
    'an empty list',
    { data: { getAcademicYears: { ...refused('Found.'), success: true, data: [] } } },
    'No academic years available.',
  ],
])('after %s a screen that needs the year can say why it is missing, and ask again', async (_, answer, message) => {
  const usual = server.answers.getAcademicYears as () => { data: unknown };
  server.answers.getAcademicYears = () => answer;
  const { now } = await start();
  expect(now().current).toMatchObject({ academicYearId: '', loading: false, error: { message } });

  server.answers.getAcademicYears = usual;
  // The delay makes the loading state visible: after 50 ms the answer is still on its way, after
  // 150 ms it is there.
  server.delay = () => 100;
  // The promise is not awaited, because it can't settle before `pass` moves the clock.
  await act(async () => void now().current.refetch());
  await pass(50);
  expect(now().current).toMatchObject({ academicYearId: '', loading: true, error: undefined });
  await pass(100);
  expect(now().current).toMatchObject({ academicYearId: 'y2', loading: false, error: undefined });
});

test('a chosen year that is not the current one shows as such, even while the list of years is missing', async () => {
  const usual = server.answers.getAcademicYears as () => { data: unknown };
  server.answers.getAcademicYears = () => new TypeError('Network request failed');
  await saveActiveAcademicYear(year('y3'));
  const { now } = await start();
  // No list means no active year, yet the stored y3 has `isCurrent: false`, and that is enough to
  // show it as another year.
  expect(now()).toMatchObject({ activeAcademicYearId: '', otherAcademicYear: { academicYear: 'y3' } });
  server.answers.getAcademicYears = usual;
  await act(() => now().refreshYears());
  await pass(10);
  expect(now().otherAcademicYear).toMatchObject({ academicYear: 'y3' });
  await act(() => now().setActiveAcademicYear('y2'));
  expect(now().otherAcademicYear).toBeUndefined();
});

test('after a change of year everything is loaded for that year; an unknown year changes nothing', async () => {
  const { now } = await start();
  const before = asked().length;
  // The id is looked up in the list, and y9 is not there, so nothing is stored or loaded.
  await act(() => now().setActiveAcademicYear('y9'));
  expect(asked()).toHaveLength(before);
  await act(() => now().setActiveAcademicYear('y1'));
  await pass(10);
  expect(asked().at(-1)?.headers['x-academic-year-id']).toBe('y1');
  expect(now().current).toMatchObject({ academicYearId: 'y1', academicYear: { academicYear: 'y1' } });
});

test('a year changed without a connection can be changed back without one', async () => {
  const { now } = await start();
  server.answers.getAcademicYears = () => new TypeError('Network request failed');
  // Changing to y1 empties the cache, and the reload fails. The change to y3 then works only
  // because the provider keeps the last list outside the cache.
  for (const id of ['y1', 'y3']) {
    await act(() => now().setActiveAcademicYear(id));
    await pass(10);
    expect(now().activeAcademicYearId).toBe(id);
    expect(now().academicYears).toHaveLength(3);
  }
});

test('a year that cannot be stored does not become the active one', async () => {
  const { now } = await start();
  jest.spyOn(slowness, 'time').mockImplementationOnce(() => {
    throw new Error('full');
  });
  // The year becomes active only after it has been saved, so the failure reaches the caller and y2
  // stays.
  await act(() => expect(now().setActiveAcademicYear('y1')).rejects.toThrow('full'));
  expect(now().activeAcademicYearId).toBe('y2');
});

test('the next person does not inherit the year of the last one', async () => {
  const { now, rerender } = await start();
  await act(() => now().setActiveAcademicYear('y3'));
  mockAuth.isAuthenticated = false;
  await act(async () => {
    nextSignIn();
    await clearActiveYears();
  });
  // Nothing tells React that `mockAuth` has changed, so the hook is rendered again by hand.
  await rerender(undefined);
  expect(now().activeAcademicYearId).toBe('');
  mockAuth.isAuthenticated = true;
  // The query shows cached data before the server answers, so the last person's years must leave
  // the cache first.
  await cache.reset({ discardWatches: true });
  years = [year('z1'), year('z2', true)];
  server.delay = () => 30;
  await rerender(undefined);
  await pass(20);
  // After 20 of the 30 ms the new person must see no years, only loading, and nothing of the last
  // person may have been stored again.
  expect([now().academicYears, now().loading, await getActiveAcademicYear()]).toEqual([[], true, null]);
  await pass(50);
  expect(now().activeAcademicYearId).toBe('z2');
});

test('a pull loads everything anew; a failed one leaves what was there', async () => {
  const { now } = await start();
  // Taken with three years in the list. The second pull below brings the same three back, so the
  // cache must equal this copy after the failed pulls.
  const saved = cache.extract();
  years = [year('y1'), year('y2', true)];
  await act(() => now().refreshApp());
  expect(useToast.getState().shown?.title).toBe('Refreshed');
  expect(now().academicYears).toHaveLength(2);

  years = [year('y1'), year('y2', true), year('y3')];
  await act(() => now().refreshApp());
  server.answers.getAcademicYears = () => new TypeError('Network request failed');
  // Two pulls at the same time must also end with one clear state: the old data back and
  // `refreshing` false.
  const both = act(() => Promise.all([now().refreshApp(), now().refreshApp()]));
  await both;
  expect(useToast.getState().shown?.title).toBe('Refresh Failed');
  expect(cache.extract()).toEqual(saved);
  expect(now().refreshing).toBe(false);

  // Hides the helper of the same name above: here the server answers with GraphQL errors, and not
  // with `success: false`.
  const refused = () => ({ errors: [{ message: 'The server is busy.' }] });
  Object.assign(server.answers, { getAcademicYears: refused, GetEnabledFiscalYears: refused });
  // Clears the message of the pull before, which has the same title and would let the next check
  // pass by itself.
  useToast.setState({ shown: null });
  await act(() => now().refreshApp());
  expect(useToast.getState().shown?.title).toBe('Refresh Failed');

  // Connected but not reachable counts as offline, so the pull must end without a request.
  await act(async () => mockReport(true, false));
  const before = asked().length;
  await act(() => now().refreshApp());
  expect(useToast.getState().shown?.title).toBe("You're offline");
  expect(asked()).toHaveLength(before);
});

test('after a failed reload the old data show with the error, until the next answer', async () => {
  const one = {
    fiscalYearId: 'f1',
    nameAD: '2026/27',
    nameBS: null,
    startDateAD: null,
    endDateAD: null,
    isActive: true,
  };
  const fiscal = () => ({ data: { getEnabledFiscalYears: [one] } });
  server.answers.GetEnabledFiscalYears = fiscal;
  const { now } = await start();
  server.answers.GetEnabledFiscalYears = () => new TypeError('Network request failed');
  await act(() => now().refreshApp());
  await pass(10);
  // The failed reload must not empty the screen: its query holds the earlier data and the error
  // together.
  expect(now().shown).toMatchObject({ data: fiscal().data, error: expect.any(TypeError) });
  server.answers.GetEnabledFiscalYears = fiscal;
  server.delay = () => 10;
  await act(async () => void now().shown.refetch());
  await pass(20);
  expect(now().shown).toMatchObject({ data: fiscal().data, error: undefined });
});

test('when the connection or the person comes back, data load at most once in half a minute, and a load that came too soon follows then', async () => {
  AppState.currentState = 'active';
  // Must be set before the start, as it records the listeners that are added while the providers
  // mount.
  const listen = jest.spyOn(AppState, 'addEventListener');
  const { now } = await start();
  const toForeground = listen.mock.calls.map(([, listener]) => listener as (state: string) => void);
  const count = asked().length;
  // Each row holds connected, reachable and the requests expected since the start, counted
  // together. The second row loads at once. The last comes back only two seconds later, so the
  // count stays at 1 until the half minute is over.
  const reports: [boolean, boolean | null, number][] = [
    [false, null, 0],
    [true, null, 1],
    [true, false, 1],
    [true, true, 1],
  ];
  for (const [connected, reachable, more] of reports) {
    await act(async () => mockReport(connected, reachable));
    await pass(1_000);
    expect(now().isOnline).toBe(connected && reachable !== false);
    expect(asked()).toHaveLength(count + more);
  }
  // The connection came back too soon after the last load, so this one has waited.
  await pass(30_000);
  expect(asked()).toHaveLength(count + 2);
  // Puts more than half a minute between the load that had waited and the return to the
  // foreground, so the next one may start at once.
  await pass(30_000);
  await act(async () => {
    for (const tell of toForeground) tell('active');
  });
  await pass(10);
  expect(asked()).toHaveLength(count + 3);
});
