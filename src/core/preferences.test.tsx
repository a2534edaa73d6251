/*
 * Renders the preferences provider with its hooks and follows a change from there to the storage,
 * to the channels and reminders of a fake phone, and to the dialogs. `open` stores a text first,
 * renders, and waits until it is read; then a test calls the switches inside `act` and compares
 * the state, `kept()` and `phone`. Phone and storage are shared, so they are reset before each
 * test, which starts with one saved account and dialogs that are declined.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import { Linking, useColorScheme } from 'react-native';
import { openSettings } from '@/platform/device';
import { agree, onDialog, said } from '@/ui/testing';
import { notificationsAllowed, presentNotificationByPreferences, setUpChannel } from './notifications';
import {
  AppPreferencesProvider,
  defaultPreferences,
  SETTINGS_STORAGE_KEY,
  useAppPreferences,
  usePushSwitch,
  useSoundSwitch,
} from './preferences';
import { syncDailyMorningNotifications } from './reminders';
import { plain, safeStorage } from './storage';
import { phone, resetPhone } from './testing/phone';
import { useTexts } from './translations';

jest.mock('expo-notifications', () => require('./testing/phone'));
// The real module runs here on top of the fake `expo-notifications`, so its channels, requests and
// schedules can be read from `phone`.
jest.mock('@/platform/notifications', () => jest.requireActual('../platform/notifications'));
jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/device', () => ({ openSettings: jest.fn() }));
jest.mock('react-native/Libraries/Utilities/useColorScheme', () => ({ __esModule: true, default: jest.fn() }));

const channelSettings = jest.spyOn(Linking, 'sendIntent').mockResolvedValue(undefined);

beforeEach(async () => {
  jest.clearAllMocks();
  resetPhone();
  onDialog(({ answer }) => answer(0));
  jest.spyOn(console, 'log').mockImplementation(() => {});
  await AsyncStorage.clear();
  // The greeting expected below as "daily-morning-ram" ends in the `authId` of this account.
  await safeStorage.setItemAsync('savedCredentials', '[{"source":"Student","authId":"ram"}]');
});

async function open(stored?: string) {
  if (stored !== undefined) await plain.setItemAsync(SETTINGS_STORAGE_KEY, stored);
  const use = () => ({
    ...useAppPreferences(),
    texts: useTexts(),
    switchPush: usePushSwitch(),
    switchSound: useSoundSwitch(),
  });
  const { result } = await renderHook(use, { wrapper: AppPreferencesProvider });
  // Lets the read from the storage finish, so that `hydrated` is true before a test looks at the
  // state.
  await act(async () => {});
  return result;
}
const kept = async () => JSON.parse((await plain.getItemAsync(SETTINGS_STORAGE_KEY)) ?? 'null');
const reminders = () => [...phone.scheduled.keys()].filter((identifier) => !identifier.includes('catch-up'));

// A text that can't be parsed gives the defaults. A language stored by its name becomes its code,
// "नेपाली" to "ne", and an unknown field such as `beta` is kept. "mai" stays the chosen language
// although the texts fall back to English.
test.each([
  ['nothing', undefined, {}, 'Settings'],
  ['damaged text', '{"push":fal', {}, 'Settings'],
  [
    'an older record',
    '{"language":"नेपाली","sound":false,"beta":1}',
    { language: 'ne', sound: false, beta: 1 },
    'सेटिङहरू',
  ],
  ['the name of a language', '{"language":"English"}', { language: 'en' }, 'Settings'],
  ['a language without texts', '{"language":"mai"}', { language: 'mai' }, 'Settings'],
])('reads the stored preferences: %s', async (_, stored, changes, settings) => {
  const { current } = await open(stored);
  expect(current.hydrated).toBe(true);
  expect(current.preferences).toEqual({ ...defaultPreferences, ...changes });
  expect(current.texts.settings).toBe(settings);
});

test.each([
  ['system', 'dark', 'dark'],
  ['system', null, 'light'],
  ['light', 'dark', 'light'],
  ['dark', 'light', 'dark'],
  ['of another version', 'light', 'light'],
] as const)('appearance "%s" on a phone set to %s is %s', async (appearance, device, scheme) => {
  jest.mocked(useColorScheme).mockReturnValue(device as never);
  const result = await open(JSON.stringify({ appearance }));
  expect(result.current.colorScheme).toBe(scheme);
});

test('changes in a row are all kept, with what an older version had stored', async () => {
  const result = await open('{"beta":1}');
  // Both changes go through the function of one render, so the second can't build on the
  // preferences of that render: it would put `language` back to its old value.
  const { updatePreferences } = result.current;
  await act(() => Promise.all([updatePreferences({ language: 'ne' }), updatePreferences({ fees: false })]));
  expect(result.current.preferences).toMatchObject({ language: 'ne', fees: false });
  expect(result.current.texts.settings).toBe('सेटिङहरू');
  expect(await kept()).toEqual({ ...defaultPreferences, beta: 1, language: 'ne', fees: false });
  expect(phone.channels.size + phone.scheduled.size).toBe(0);
});

test('push off removes all reminders, even those that are just being scheduled; push on brings the greetings back', async () => {
  const result = await open();
  phone.scheduled.set('shift-attendance-1-in', { identifier: 'shift-attendance-1-in', content: {}, trigger: null });
  await act(async () => {
    // Not awaited yet, so push is turned off while the greetings are still being scheduled. What
    // this call adds late must be gone as well.
    const running = syncDailyMorningNotifications();
    await result.current.updatePreferences({ push: false });
    await running;
  });
  expect(reminders()).toEqual([]);
  expect(phone.channels.get('default')).toMatchObject({ importance: 2 });
  // The `sound` preference is still on; the notification stays silent because it isn't shown.
  expect(await presentNotificationByPreferences()).toMatchObject({ shouldShowBanner: false, shouldPlaySound: false });

  await act(() => result.current.switchPush(true));
  expect(reminders()).toEqual(['daily-morning-ram']);
  // The phone sounds and vibrates again.
  expect(phone.channels.get('default')).toMatchObject({ sound: 'default', vibrationPattern: [0, 250, 250, 250] });
});

test('push stays off while the phone forbids notifications, and the person is led to its settings', async () => {
  const result = await open('{"push":false}');
  Object.assign(phone, { permission: 'denied', answer: 'denied' });
  // Two calls at once, as from a double tap, must lead to one dialog. It is declined, so the
  // settings stay closed.
  await act(() => Promise.all([result.current.switchPush(true), result.current.switchPush(true)]));
  expect(said).toEqual(['Permission needed: Allow notifications in your device settings to receive school updates.']);
  expect(openSettings).not.toHaveBeenCalled();
  expect(result.current.preferences.push).toBe(false);
});

test('a refused permission is asked for a second time only by the switch', async () => {
  const result = await open();
  Object.assign(phone, { permission: 'undetermined', answer: 'denied' });
  // The two callers share one request. The call after them finds the stored note that the person
  // was asked, so `asked` stays 1 until the switch asks again.
  await Promise.all([syncDailyMorningNotifications(), notificationsAllowed()]);
  await syncDailyMorningNotifications();
  expect(phone.asked).toBe(1);
  phone.answer = 'granted';
  await act(() => result.current.switchPush(true));
  expect([phone.asked, said, reminders()]).toEqual([2, [], ['daily-morning-ram']]);
});

test("switching the sound off leads to the phone's settings, which decide while the app is closed", async () => {
  const result = await open();
  await setUpChannel('default');
  onDialog(agree);
  // Dialogs are agreed to here, so an offer would show up as opened channel settings. Switching
  // the sound on makes none.
  await act(() => result.current.switchSound(true));
  expect(channelSettings).not.toHaveBeenCalled();
  await act(() => result.current.switchSound(false));
  expect(said).toEqual([expect.stringContaining('Turn the sound off there, too.')]);
  expect(channelSettings).toHaveBeenCalledTimes(1);
  expect((await kept()).sound).toBe(false);
});

test('if the phone still blocks the channel when push is turned on, the person is led to its settings, and push stays on', async () => {
  const result = await open();
  await act(() => result.current.switchPush(false));
  expect(said).toEqual([]);
  onDialog(agree);
  // Android lets an app lower the importance of a channel but not raise it again, so the channel
  // can stay blocked after push is back on, and only the settings can lift that.
  await act(() => result.current.switchPush(true));
  expect(said).toHaveLength(1);
  expect(channelSettings).toHaveBeenCalledTimes(1);
  expect((await kept()).push).toBe(true);
});

test.each([
  [undefined, true, true],
  ['{}', true, true],
  ['{"sound":false}', true, false],
  ['{"push":false,"sound":true}', false, false],
  ['damaged', true, true],
])('with the preferences %s, a notification shows in the open app: %s, and sounds: %s', async (stored, show, sound) => {
  // No provider is rendered here; the function reads the stored text by itself.
  if (stored) await plain.setItemAsync(SETTINGS_STORAGE_KEY, stored);
  expect(await presentNotificationByPreferences()).toEqual({
    shouldShowAlert: show,
    shouldShowBanner: show,
    shouldShowList: show,
    shouldSetBadge: show,
    shouldPlaySound: sound,
  });
});

test('needs its provider', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await expect(renderHook(useAppPreferences)).rejects.toThrow(
    'useAppPreferences must be used inside AppPreferencesProvider',
  );
});
