/*
 * Checks what `watchConnection` reports when the phone's first answer, its later changes and the
 * app's return from the background come in different orders. The mocks stand in for the phone:
 * `watch` sets the first answer and starts watching, and `change` plays a later event.
 */
import * as Network from 'expo-network';
import { AppState } from 'react-native';
import { watchConnection } from './network';

// The real types stay, since `watchConnection` compares states with the values of
// `NetworkStateType`.
jest.mock('expo-network', () => ({
  ...jest.requireActual('expo-network/src/Network.types'),
  addNetworkStateListener: jest.fn(() => ({ remove: jest.fn() })),
  getNetworkStateAsync: jest.fn(),
}));
const phone = jest.mocked(Network);
const { NONE, UNKNOWN, WIFI } = Network.NetworkStateType;
const online = { type: WIFI, isInternetReachable: true };

async function watch(state: Network.NetworkState) {
  phone.getNetworkStateAsync.mockResolvedValue(state);
  const report = jest.fn();
  watchConnection(report);
  return report;
}
/**
 * Calls the listener that the latest `watchConnection` has registered.
 */
const change = (state: Network.NetworkState) => phone.addNetworkStateListener.mock.lastCall?.[0](state);

test.each<[string, Network.NetworkState, [boolean, boolean | null]]>([
  ['a connection to the internet', online, [true, true]],
  ['a connection without internet', { type: WIFI, isInternetReachable: false }, [true, false]],
  ['no connection', { type: NONE, isInternetReachable: false }, [false, false]],
  ['a connection that the phone knows nothing about', { type: UNKNOWN, isInternetReachable: false }, [true, null]],
])('reports %s', async (_, state, told) => {
  expect((await watch(state)).mock.calls).toEqual([told]);
});

test('the answer to the first question is not reported when a change was reported before it', async () => {
  // Not awaited yet: the listener is registered already, but the first answer is still pending.
  // The change is counted before it, so the answer NONE is dropped.
  const report = watch({ type: NONE });
  change(online);
  expect((await report).mock.calls).toEqual([[true, true]]);
});

test('a connection that is cut in the background is reported as lost only when the app is back and has none', async () => {
  jest.useFakeTimers();
  // The spy must be there before `watch`, or it would miss the handler that is called below.
  const listen = jest.spyOn(AppState, 'addEventListener');
  const report = await watch(online);
  Object.assign(AppState, { currentState: 'background' });
  change({ type: NONE });
  expect(report).toHaveBeenCalledTimes(1);
  Object.assign(AppState, { currentState: 'active' });
  phone.getNetworkStateAsync.mockResolvedValue({ type: NONE });
  listen.mock.lastCall?.[1]('active');
  // Coming back waits 500 milliseconds before it asks the phone again, so 1000 are enough.
  await jest.advanceTimersByTimeAsync(1000);
  expect(report.mock.calls).toEqual([
    [true, true],
    [false, null],
  ]);
});
