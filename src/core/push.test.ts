/*
 * Checks how a phone gets its push tokens and how they pass from one person to the next, with a
 * fake `expo-notifications` under the real platform layer. The tests steer it by changing three
 * shared objects, `phone`, `build` and `device`, which `beforeEach` puts back. It does not put
 * back the token store or the counter behind `randomUUID`, so both carry over from test to test.
 * The clock is fake except in the test where one person follows another.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { claimPush, leavePush, registerForPush, registerForPushNotificationsAsync, useTokenDataStore } from './push';
import { plain } from './storage';
import { SETTINGS_STORAGE_KEY } from './storedPreferences';
import * as notifications from './testing/phone';
import { clearAllAuthData, saveUserDetails } from './tokens';

const { phone, resetPhone } = notifications;

jest.mock('expo-notifications', () => require('./testing/phone'));
jest.mock('@/platform/notifications', () => jest.requireActual('../platform/notifications'));
const build = { expoConfig: {} };
jest.mock('expo-constants', () => build);
const device = { isDevice: true };
jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
let mockNames = 0;
jest.mock('@/platform/device', () => ({
  randomUUID: () => `phone ${++mockNames}`,
  // A getter, so that `registerForPushNotificationsAsync` sees the value that a test has set after
  // the import.
  get isDevice() {
    return device.isDevice;
  },
}));

const said = jest.fn();

beforeEach(async () => {
  jest.useFakeTimers();
  resetPhone();
  said.mockClear();
  device.isDevice = true;
  await AsyncStorage.clear();
  build.expoConfig = { extra: { eas: { projectId: 'school' } } };
  // Both kinds of output go into one list, so a test can check everything that was printed, in
  // order.
  jest.spyOn(console, 'log').mockImplementation(said);
  jest.spyOn(console, 'warn').mockImplementation(said);
});

test('registers under the project after asking, and prepares the channel', async () => {
  phone.permission = 'undetermined';
  // The token repeats the project it was asked for, so "school-token" shows that the id came from
  // `expoConfig.extra.eas`.
  phone.pushToken = async (project) => `${project}-token`;
  expect(await registerForPushNotificationsAsync()).toEqual({ pushToken: 'school-token', fcmToken: 'device-token' });
  expect(phone.asked).toBe(1);
  expect(phone.channels.get('default')).toEqual({
    name: 'Kelvra School Notifications',
    importance: 6,
    sound: 'default',
    vibrationPattern: [0, 250, 250, 250],
  });
  // Neither token may get into the console output.
  expect(JSON.stringify(said.mock.calls)).not.toMatch(/(school|device)-token/);
});

test('the phone can register with only one of its two tokens', async () => {
  phone.deviceToken = () => Promise.reject(new Error('No services'));
  expect(await registerForPushNotificationsAsync()).toEqual({ pushToken: 'push-token', fcmToken: null });
  phone.deviceToken = async () => 'device-token';
  // `requestTokens` passes the push token on unchanged, so `getPushToken` has to turn an empty one
  // into null.
  phone.pushToken = async () => '';
  expect(await registerForPushNotificationsAsync()).toEqual({ pushToken: null, fcmToken: 'device-token' });
});

// Each row gives a name, the change, how often the person is asked, and the message. Emulators and
// switched-off push end before the question, so they count 0. The project id is looked up after
// it, so that row counts 1.
test.each([
  ['push is off', () => plain.setItemAsync(SETTINGS_STORAGE_KEY, '{"push":false}'), 0, undefined],
  ['it is an emulator', () => Object.assign(device, { isDevice: false }), 0, 'only available on physical devices'],
  ['the person refuses', () => Object.assign(phone, { answer: 'denied' }), 1, 'permission not granted'],
  ['the build has no project', () => Object.assign(build, { expoConfig: {} }), 1, 'Project ID not found'],
])('there is nothing to register when %s', async (_, change, asked, reason) => {
  phone.permission = 'undetermined';
  await change();
  expect(await registerForPushNotificationsAsync()).toBeNull();
  expect(phone.asked).toBe(asked);
  // The whole list is compared: one message with one argument, or none at all when the person has
  // switched push off.
  expect(said.mock.calls).toEqual(reason ? [[expect.stringContaining(reason)]] : []);
});

/**
 * This promise doesn't settle, so the time limit in `requestTokens` has to end the wait.
 */
const never = () => new Promise<string>(() => {});
const fail = (message: string) => () => Promise.reject(new Error(message));

// The moments are milliseconds from the start. A quick failure is followed by waits of 1 and 2
// seconds, which gives 0, 1000 and 3000. A silent service first uses up its 15 seconds: 15 + 1 =
// 16, then 16 + 15 + 2 = 33. "fetch failed: timeout" fits both causes, and the lost connection
// wins. The full stop in "registration failed. " tells the plain failure from "failed due to
// network issue".
test.each([
  ['a lost connection', fail('Error: TypeError: Network request failed'), [0, 1000, 3000], 'due to network issue'],
  [
    'a lost connection in other words',
    fail('FetchError: fetch failed: timeout'),
    [0, 1000, 3000],
    'due to network issue',
  ],
  ['a slow service', fail('timeout'), [0, 1000, 3000], 'registration timed out'],
  ['a silent service', never, [0, 16_000, 33_000], 'registration timed out'],
  ['any other failure', fail('Bad credentials'), [0], 'registration failed. '],
])('how often it tries after %s', async (_, answer, moments, warning) => {
  const began = Date.now();
  const asked: number[] = [];
  phone.pushToken = () => {
    asked.push(Date.now() - began);
    return answer();
  };
  const result = registerForPushNotificationsAsync();
  // The third try of the silent service starts at 33 seconds and gives up at 48, so a minute
  // covers every row.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await result).toBeNull();
  expect(asked).toEqual(moments);
  expect(said.mock.lastCall?.[0]).toContain(warning);
});

test('it succeeds if the connection comes back between two tries', async () => {
  // The first call fails and later ones succeed, so the second try, one second later, gets the
  // token.
  phone.pushToken = jest.fn(async () => 'push-token').mockRejectedValueOnce(new Error('Network request failed'));
  const result = registerForPushNotificationsAsync();
  await jest.advanceTimersByTimeAsync(1000);
  expect(await result).toMatchObject({ pushToken: 'push-token' });
});

// The preferences are read before the `try`, so the error reaches the caller instead of becoming
// null or another try.
test('damaged preferences are an error for the caller', async () => {
  await plain.setItemAsync(SETTINGS_STORAGE_KEY, '{"push":');
  await expect(registerForPushNotificationsAsync()).rejects.toThrow();
});

test('a person who has signed out gets no more messages on this phone, and the next person gets a new token', async () => {
  jest.useRealTimers();
  // The token names the device id it was asked with, so a new id shows up as a new token. Until
  // one is stored, the id is undefined and the default applies.
  phone.pushToken = async (_, deviceId = 'installation') => `token of ${deviceId}`;
  const token = () => useTokenDataStore.getState().token;
  /** Signs in, and gives whether the server may get the phone's present token for this person. */
  async function claim(id: string) {
    await saveUserDetails({ id });
    return claimPush(id, token() ?? '');
  }
  await saveUserDetails({ id: 'ram' });
  await registerForPush();
  expect([await claim('ram'), token()]).toEqual([true, 'token of installation']);
  // Ram owns the token by now, so registering again leaves it as it is.
  await registerForPush();
  expect([phone.ended, token()]).toEqual([0, 'token of installation']);

  // The next person signs in before the last person's token has ended.
  const left = leavePush();
  // The claim is false because the token it names belonged to Ram. `claimPush` then finds the
  // store empty and registers under the new device id before it returns.
  expect([await claim('sita'), token()]).toEqual([false, 'token of phone 1']);
  await left;
  // Signing out and signing in both go through the queue, and whichever gets there first, Ram's
  // tokens end once.
  expect([await claim('sita'), phone.ended]).toEqual([true, 1]);

  // After a sign-out without a connection, the last person's token ends when the next person signs in.
  expect([await claim('hari'), token()]).toEqual([false, 'token of phone 2']);
  expect(await claim('hari')).toBe(true);
});

test('after a sign-out without a connection, the messages end when the connection is back', async () => {
  await saveUserDetails({ id: 'ram' });
  await registerForPush();
  await claimPush('ram', 'push-token');
  // The stored details still name Ram, who owns the token, so there is nothing to end and the loop
  // finishes at once.
  await leavePush();
  expect(phone.ended).toBe(0);

  const end = jest.spyOn(notifications, 'unregisterForNotificationsAsync').mockRejectedValue(new Error('offline'));
  await clearAllAuthData();
  // Not awaited, since it goes on trying for as long as the mock fails.
  leavePush();
  // Tries fail at 0, 30 and 60 seconds. The token stays in the store because it is cleared after
  // the phone has ended it.
  await jest.advanceTimersByTimeAsync(60_000);
  expect([phone.ended, useTokenDataStore.getState().token]).toEqual([0, 'push-token']);
  end.mockRestore();
  // The fourth try, at 90 seconds, succeeds.
  await jest.advanceTimersByTimeAsync(30_000);
  expect([phone.ended, useTokenDataStore.getState().token]).toEqual([1, undefined]);
});
