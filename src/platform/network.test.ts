import * as Network from 'expo-network';
import { watchConnection } from './network';

jest.mock('expo-network', () => ({
  ...jest.requireActual('expo-network/src/Network.types'),
  addNetworkStateListener: jest.fn(() => ({ remove: jest.fn() })),
  getNetworkStateAsync: jest.fn(),
}));
const { NONE, UNKNOWN, WIFI } = Network.NetworkStateType;

test.each<[string, Network.NetworkState, [boolean, boolean | null]]>([
  ['a line', { type: WIFI, isInternetReachable: true }, [true, true]],
  ['a line that leads nowhere', { type: WIFI, isInternetReachable: false }, [true, false]],
  ['no line', { type: NONE, isInternetReachable: false }, [false, false]],
  ['a phone that can not tell', { type: UNKNOWN, isInternetReachable: false }, [true, null]],
])('%s', async (_, state, told) => {
  jest.mocked(Network.getNetworkStateAsync).mockResolvedValue(state);
  const report = jest.fn();
  watchConnection(report);
  await Promise.resolve();
  expect(report.mock.calls).toEqual([told]);
});

test('a change counts more than the answer to the question before it', async () => {
  jest.mocked(Network.getNetworkStateAsync).mockResolvedValue({ type: NONE });
  const report = jest.fn();
  watchConnection(report);
  jest.mocked(Network.addNetworkStateListener).mock.lastCall?.[0]({ type: WIFI, isInternetReachable: true });
  await Promise.resolve();
  expect(report.mock.calls).toEqual([[true, true]]);
});
