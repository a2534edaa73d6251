/*
 * Runs `locate` against a mocked expo-location, so each test decides what the phone allows and how
 * long it takes. The table pairs the permission before and after asking with the result and the
 * number of requests. The last test moves a fake clock past the dialogs and then past the time
 * limit.
 */
import * as Location from 'expo-location';
import { locate } from './location';
import { pause } from './turns';

jest.mock('expo-location', () => ({
  Accuracy: { BestForNavigation: 6 },
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
  enableNetworkProviderAsync: jest.fn(),
  getCurrentPositionAsync: jest.fn(),
}));
const phone = jest.mocked(Location);
/**
 * Without an argument the permission is not granted; 'coarse' is granted, but `locate` accepts it
 * only with `rough`.
 */
const permission = (accuracy?: 'fine' | 'coarse') =>
  ({ granted: !!accuracy, android: { accuracy } }) as Location.LocationPermissionResponse;
const coords = { latitude: 27.7, longitude: 85.3 } as Location.LocationObjectCoords;

beforeEach(() => {
  jest.useFakeTimers();
  // This also removes the mocks' answers, so the position has to be set again for each test.
  jest.resetAllMocks();
  phone.getCurrentPositionAsync.mockResolvedValue({ coords, timestamp: 0 });
});

// After the name: permission before asking, options, permission after asking, result, number of
// requests.
test.each([
  ['an exact position is allowed', 'fine', {}, undefined, coords, 0],
  ['a rough position is allowed, and is enough', 'coarse', { rough: true }, undefined, coords, 0],
  ['a rough position is allowed, and an exact one when asked', 'coarse', {}, 'fine', coords, 1],
  ['a rough position is allowed, and no exact one when asked', 'coarse', {}, 'coarse', 'rough', 1],
  ['nothing is allowed until the app asks', undefined, {}, 'fine', coords, 1],
  ['nothing is allowed when the app asks', undefined, {}, undefined, null, 1],
  ['nothing is allowed, and the app may not ask', undefined, { silent: true }, 'fine', null, 0],
] as const)('%s', async (_, before, how, after, found, asked) => {
  phone.getForegroundPermissionsAsync.mockResolvedValue(permission(before));
  phone.requestForegroundPermissionsAsync.mockResolvedValue(permission(after));
  expect(await locate(how)).toBe(found);
  expect(phone.requestForegroundPermissionsAsync).toHaveBeenCalledTimes(asked);
});

test('a position has a time limit and dialogs have none, and a silent look opens no dialog', async () => {
  phone.getForegroundPermissionsAsync.mockResolvedValue(permission());
  // Dialog and provider take 60 seconds each: 120 in all, four times the limit of 30, and the
  // position still arrives.
  phone.requestForegroundPermissionsAsync.mockImplementation(() => pause(60_000).then(() => permission('fine')));
  phone.enableNetworkProviderAsync.mockImplementation(() => pause(60_000));
  const position = locate();
  await jest.advanceTimersByTimeAsync(120_000);
  expect(await position).toBe(coords);

  phone.getForegroundPermissionsAsync.mockResolvedValue(permission('fine'));
  phone.getCurrentPositionAsync.mockReturnValue(new Promise(() => {}));
  // The expectation is attached before the clock moves; otherwise the rejection would come while
  // nobody handles it.
  const late = expect(locate({ silent: true })).rejects.toThrow();
  await jest.advanceTimersByTimeAsync(30_000);
  await late;
  // The one call comes from the first `locate`; the silent one adds none.
  expect(phone.enableNetworkProviderAsync).toHaveBeenCalledTimes(1);
});
