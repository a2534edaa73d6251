/*
 * Mounts the start-up hook together with the update prompt and checks what happens as time passes
 * and notifications come in. The phone, the update service and the browser are replaced by fakes,
 * while the stores for tokens and notifications are the app's own. Fake timers let a test step
 * past the delays of the hook, and `start` brings the app to the point from which these are
 * counted. The last tests call `handleUpdate` directly, without the app around it.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, render, screen } from '@testing-library/react-native';
import { openBrowserAsync } from 'expo-web-browser';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { press } from '@/common/testing';
import * as platform from '@/platform/updates';
import { agree, onDialog, said } from '@/ui/testing';
import { openTappedNotification, useNotificationDataStore, useNotificationModalStore } from './notifications';
import { AppPreferencesProvider, SETTINGS_STORAGE_KEY } from './preferences';
import { useTokenDataStore } from './push';
import { useStartUp } from './startUp';
import { plain, safeStorage } from './storage';
import { phone, resetPhone } from './testing/phone';
import { UpdateNotification } from './UpdateNotification';
import { handleUpdate } from './updates';

jest.mock('expo-notifications', () => require('./testing/phone'));
jest.mock('@/platform/notifications', () => jest.requireActual('../platform/notifications'));
jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/device', () => ({ isDevice: true }));
jest.mock('expo-constants', () => ({ expoConfig: { extra: { eas: { projectId: 'school' } } } }));
jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn(async () => ({})) }));
// With `__esModule` set, `import * as platform` yields this very object and not a copy, so a test
// that assigns `updatesEnabled` changes it for the app code too.
jest.mock('@/platform/updates', () => ({
  __esModule: true,
  updatesEnabled: true,
  isUpdateAvailable: jest.fn(),
  downloadUpdate: jest.fn(),
  restart: jest.fn(),
}));
const updates = jest.mocked(platform);

/**
 * Without initial metrics the provider would show no children until the phone had measured its
 * insets, which does not happen in a test.
 */
function App() {
  const { visible, hide } = useStartUp();
  return (
    <SafeAreaProvider
      initialMetrics={{
        frame: { x: 0, y: 0, width: 360, height: 800 },
        insets: { top: 0, right: 0, bottom: 0, left: 0 },
      }}
    >
      <UpdateNotification visible={visible} onUpdate={handleUpdate} onLater={hide} />
    </SafeAreaProvider>
  );
}

const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
/**
 * The hook starts its timers anew when the preferences have loaded. Passing 0 ms lets pending
 * promises settle first, so the times in the tests count from there.
 */
async function start() {
  await render(<App />, { wrapper: AppPreferencesProvider });
  await pass(0);
}

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2027-01-05T01:00:00Z') });
  jest.clearAllMocks();
  resetPhone();
  onDialog(agree);
  // `clearAllMocks` forgets calls but keeps implementations and assigned values, so the defaults
  // are set again here. Otherwise a rejected check would carry over into the next test.
  Object.assign(updates, { updatesEnabled: true });
  updates.isUpdateAvailable.mockResolvedValue(false);
  updates.downloadUpdate.mockResolvedValue(true);
  jest.spyOn(console, 'log').mockImplementation(() => {});
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  useTokenDataStore.setState({ token: undefined, fcmToken: undefined });
  useNotificationDataStore.setState({ notification: undefined });
  useNotificationModalStore.setState({ isVisible: false });
  await AsyncStorage.clear();
  // The `authId` ends up in the identifier of the greeting, `daily-morning-ram`.
  await safeStorage.setItemAsync('savedCredentials', '[{"source":"Student","authId":"ram"}]');
});

test('greets in the morning, registers for push and looks for an update', async () => {
  await start();
  expect([...phone.scheduled.keys()]).toContain('daily-morning-ram');
  // The steps stop at 900, 1100 and 2100 ms, on either side of the update check at 1000 ms and the
  // push registration at 2000 ms.
  await pass(900);
  expect(updates.isUpdateAvailable).not.toHaveBeenCalled();
  await pass(200);
  expect(updates.isUpdateAvailable).toHaveBeenCalledTimes(1);
  expect(useTokenDataStore.getState().token).toBeUndefined();
  await pass(1000);
  expect(useTokenDataStore.getState()).toMatchObject({ token: 'push-token', fcmToken: 'device-token' });
});

test('with push off nobody is asked for anything, but updates still come', async () => {
  await plain.setItemAsync(SETTINGS_STORAGE_KEY, '{"push":false}');
  // While the permission is undetermined, a request for it would show up in `phone.asked`.
  phone.permission = 'undetermined';
  await start();
  await pass(5000);
  expect(phone.scheduled.size).toBe(0);
  expect(phone.asked).toBe(0);
  expect(useTokenDataStore.getState().token).toBeUndefined();
  expect(updates.isUpdateAvailable).toHaveBeenCalledTimes(1);
});

const news = { url: 'https://school.np/news/7', newsId: '7' };
const more = { isPushNotificationOnly: false, from: 'school' };
const recorded = (data: object) => ({ title: 'Hello', body: '', data: JSON.stringify(data) });

// A web link opens in the browser only if the data has a `newsId` as well; the other rows show the
// sheet. Just the message marked as more than a push message is also kept, with its data as JSON
// text and a missing body as an empty one.
test.each([
  ['news', news, { link: news.url, sheet: false }],
  ['news as text', JSON.stringify(news), { link: news.url, sheet: false }],
  ['a link without news', { url: news.url }, { sheet: true }],
  ['a link that is no web page', { ...news, url: 'intent://pay#Intent;end' }, { sheet: true }],
  ['a message to keep', JSON.stringify(more), { sheet: true, kept: recorded(more) }],
  ['a push message alone', { isPushNotificationOnly: true }, { sheet: true }],
  ['no data', undefined, { sheet: true }],
  ['damaged data', '{"url"', { sheet: true }],
])('a tap on %s', async (_, data, { link, sheet, kept }: { link?: string; sheet: boolean; kept?: object }) => {
  await start();
  const notification = { date: Date.now(), request: { identifier: _, content: { title: 'Hello', body: null, data } } };
  await act(async () => {
    for (const tap of phone.tapped) tap({ notification } as never);
  });
  expect(jest.mocked(openBrowserAsync).mock.calls).toEqual(link ? [[link]] : []);
  expect(useNotificationModalStore.getState().isVisible).toBe(sheet);
  expect(useNotificationDataStore.getState().notification).toEqual(kept);
});

test('the notification that has started the app opens once', async () => {
  const request = { identifier: 'first', content: { title: 'News', data: news } };
  phone.lastTap = { notification: { date: 1, request } } as never;
  await start();
  expect(openBrowserAsync).toHaveBeenCalledTimes(1);
  // Later another notification is tapped. Then the app is opened from the list of recent apps, and Android reports the first one again.
  await act(() => openTappedNotification({ title: 'News', body: null, data: news }, 'second 2'));
  // `lastTap` is still the first notification, so the count stays at 1 + 1 = 2. If only the latest
  // tap were remembered, the first would open again and make it 3.
  await start();
  expect(openBrowserAsync).toHaveBeenCalledTimes(2);
});

test('a notification that arrives in the open app is kept if it is more than a push message', async () => {
  await start();
  const arrive = (data: unknown) => {
    for (const receive of phone.received)
      receive({ request: { content: { title: null, body: 'Fees', data } } } as never);
  };
  // None of these is kept: the flag is absent, unreadable, or the text 'false' where the boolean
  // is needed.
  for (const data of [undefined, {}, news, '{"damaged', { isPushNotificationOnly: 'false' }]) arrive(data);
  expect(useNotificationDataStore.getState().notification).toBeUndefined();
  arrive(more);
  expect(useNotificationDataStore.getState().notification).toEqual({
    title: '',
    body: 'Fees',
    data: JSON.stringify(more),
  });
  expect(useNotificationModalStore.getState().isVisible).toBe(false);
});

test('offers an update until the person has chosen', async () => {
  updates.isUpdateAvailable.mockResolvedValue(true);
  await start();
  expect(screen.queryByText('Update Available')).toBeNull();
  await pass(1000);
  expect(screen.getByText('Update Available')).toBeTruthy();
  await press('Update');
  expect(updates.restart).toHaveBeenCalledTimes(1);
  // The mocked restart leaves the app running, so the prompt can still be dismissed here.
  await press('Later');
  expect(screen.queryByText('Update Available')).toBeNull();
  expect(said).toEqual([]);
});

const LOST = 'Unable to download the update. Please try again later or restart the app.';
test.each([
  [
    'in a build without updates',
    () => Object.assign(updates, { updatesEnabled: false }),
    'Update Not Available',
    'Updates are not enabled for this build.',
  ],
  [
    'withdrawn meanwhile',
    () => updates.isUpdateAvailable.mockResolvedValue(false),
    'No Update Available',
    'Your app is already up to date.',
  ],
  [
    'that is not new',
    () => updates.downloadUpdate.mockResolvedValue(false),
    'Update Error',
    'No new update was found. Please try again later.',
  ],
  [
    'that cannot be found',
    () => updates.isUpdateAvailable.mockRejectedValue(new Error('offline')),
    'Update Error',
    LOST,
  ],
  ['that breaks off', () => updates.downloadUpdate.mockRejectedValue(new Error('offline')), 'Update Error', LOST],
])('after an update %s the person reads why, and the app goes on', async (_, change, title, text) => {
  // Each row begins with an update on offer, and `change` then spoils one step, so it has to run
  // after this line. `handleUpdate` must resolve even if a step rejects, or the await would fail
  // the test.
  updates.isUpdateAvailable.mockResolvedValue(true);
  change();
  await handleUpdate();
  expect(said).toEqual([`${title}: ${text}`]);
  expect(updates.restart).not.toHaveBeenCalled();
});
