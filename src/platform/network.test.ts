import * as Network from 'expo-network';
import { AppState } from 'react-native';
import { watchConnection } from './network';

jest.mock('expo-network', () => ({
  ...jest.requireActual('expo-network/src/Network.types'),
  addNetworkStateListener: jest.fn(() => ({ remove: jest.fn() })),
  getNetworkStateAsync: jest.fn(),
}));
const phone = jest.mocked(Network);
const { NONE, UNKNOWN, WIFI } = Network.NetworkStateType;
const line = { type: WIFI, isInternetReachable: true };

async function watch(state: Network.NetworkState) {
  phone.getNetworkStateAsync.mockResolvedValue(state);
  const report = jest.fn();
  watchConnection(report);
  return report;
}
const change = (state: Network.NetworkState) => phone.addNetworkStateListener.mock.lastCall?.[0](state);

test.each<[string, Network.NetworkState, [boolean, boolean | null]]>([
  ['a line', line, [true, true]],
  ['a line that leads nowhere', { type: WIFI, isInternetReachable: false }, [true, false]],
  ['no line', { type: NONE, isInternetReachable: false }, [false, false]],
  ['a phone that can not tell', { type: UNKNOWN, isInternetReachable: false }, [true, null]],
])('%s', async (_, state, told) => {
  expect((await watch(state)).mock.calls).toEqual([told]);
});

test('a change counts more than the answer to the question before it', async () => {
  const report = watch({ type: NONE });
  change(line);
  expect((await report).mock.calls).toEqual([[true, true]]);
});

test('a phone that cuts off the app in the background has a line all the same, until the app is back and looks', async () => {
  jest.useFakeTimers();
  const listen = jest.spyOn(AppState, 'addEventListener');
  const report = await watch(line);
  Object.assign(AppState, { currentState: 'background' });
  change({ type: NONE });
  expect(report).toHaveBeenCalledTimes(1);
  Object.assign(AppState, { currentState: 'active' });
  phone.getNetworkStateAsync.mockResolvedValue({ type: NONE });
  listen.mock.lastCall?.[1]('active');
  await jest.advanceTimersByTimeAsync(1000);
  expect(report.mock.calls).toEqual([
    [true, true],
    [false, null],
  ]);
});
