import { createPersonal } from '@/data/signIn';
import { openSettings } from '@/platform/device';
import {
  type Channel,
  type Content,
  hasPermission,
  mayKeepTime,
  openChannelSettings,
  requestKeepingTime,
  requestPermission,
  setChannel,
} from '@/platform/notifications';
import { makeQueue } from '@/platform/turns';
import { confirm } from '@/ui/dialogs';
import { isPage, openPage } from './links';
import { plain, stored } from './storage';
import { readPreferences } from './storedPreferences';

const CHANNELS = {
  default: 'Kelvra School Notifications',
  'daily-morning-v2': 'Kelvra School Morning Reminders',
  'shift-attendance-v1': 'Shift Attendance',
};

/** Creates the channel or brings it up to date. */
export const setUpChannel = (id: keyof typeof CHANNELS, changes: Partial<Channel> = {}) =>
  setChannel(id, { name: CHANNELS[id], loud: true, sound: true, vibrationPattern: [0, 250, 250, 250], ...changes });

const ASKED = 'notificationsAsked';
let asking: Promise<boolean> | undefined;

/**
 * Whether this phone may show notifications. If not, the person is asked, but Android allows that only twice. So the app asks once by
 * itself, and a second time only with `again`, when the person turns notifications on.
 */
export async function notificationsAllowed({ again = false } = {}) {
  if (await hasPermission()) return true;
  if (asking) return asking;
  if (!again && (await plain.getItemAsync(ASKED))) return false;
  asking ??= plain
    .setItemAsync(ASKED, 'yes')
    .then(requestPermission)
    .finally(() => {
      asking = undefined;
    });
  return asking;
}

const offer = async (title: string, text: string, open: () => Promise<unknown>) => {
  if (await confirm(title, text, 'Open settings', { no: 'Not now' })) await open();
};

/** Offers to open the phone's settings. Once notifications are refused, they can only be allowed there. */
export const offerSettings = (open: () => Promise<unknown> = openSettings) =>
  offer('Permission needed', 'Allow notifications in your device settings to receive school updates.', open);

export const openMessageSettings = () => openChannelSettings('default');
export const offerSound = (sound: boolean) =>
  offer(
    'Sound',
    `While the app is closed, your device settings decide. Turn the sound ${sound ? 'on' : 'off'} there, too.`,
    openMessageSettings,
  );

export async function offerKeepingTime() {
  const text = 'Allow alarms in your device settings to be reminded 5 minutes before a shift, not earlier.';
  if (!(await mayKeepTime())) await offer('Reminders', text, requestKeepingTime);
}

/** How to show a notification that arrives while the app is open. If the preferences can't be read, it shows and sounds. */
export async function presentNotificationByPreferences() {
  const { push, sound } = await readPreferences().catch(() => ({ push: true, sound: true }));
  const show = push !== false;
  return {
    shouldShowAlert: show,
    shouldShowBanner: show,
    shouldShowList: show,
    shouldSetBadge: show,
    shouldPlaySound: show && sound !== false,
  };
}

type Recorded = { title: string; body: string; data: string };

/** The last notification that the server marks as more than a push message, by `isPushNotificationOnly: false`. */
export const useNotificationDataStore = createPersonal<{
  notification?: Recorded;
  setNotification: (notification: Recorded) => void;
}>((set) => ({ setNotification: (notification) => set({ notification }) }));

/** Whether the sheet of the notices is open: a tapped notification opens it as the bell does. */
export const useNotificationModalStore = createPersonal<{ isVisible: boolean; open: () => void; close: () => void }>(
  (set) => ({
    isVisible: false,
    open: () => set({ isVisible: true }),
    close: () => set({ isVisible: false }),
  }),
);

type Data = { url?: unknown; newsId?: unknown; isPushNotificationOnly?: unknown } | null | undefined;

/** The data of a notification. Some senders write them as JSON. */
const read = ({ data }: Content): Data => (typeof data === 'string' ? JSON.parse(data) : (data as Data));

function record({ title, body }: Content, data: Data) {
  if (data?.isPushNotificationOnly !== false) return;
  const { setNotification } = useNotificationDataStore.getState();
  setNotification({ title: title ?? '', body: body ?? '', data: JSON.stringify(data) });
}

export function receiveNotification(content: Content) {
  try {
    record(content, read(content));
  } catch (error) {
    console.warn('Error parsing received notification:', error);
  }
}

const opened = stored<string[]>(plain, 'openedNotifications');
const inTurn = makeQueue();

/**
 * Whether a notification is tapped for the first time. Android reports the one that has started the app again, whenever the app is opened
 * from the list of recent apps.
 */
const isFirstTap = (message: string) =>
  inTurn(async () => {
    const before = (await opened.get().catch(() => null)) ?? [];
    if (before.includes(message)) return false;
    await opened
      .set([...before, message].slice(-20))
      .catch((error) => console.warn('Could not keep which message was opened:', error));
    return true;
  });

/** Opens a tapped notification once: news as a page over the app, anything else in the sheet of the notices. */
export async function openTappedNotification(content: Content, message: string) {
  if (!(await isFirstTap(message))) return;
  try {
    const data = read(content);
    if (data?.newsId && isPage(data.url)) {
      openPage(data.url, { inside: true, refused: '' });
      return;
    }
    record(content, data);
  } catch (error) {
    console.warn('Error parsing tapped notification:', error);
  }
  useNotificationModalStore.getState().open();
}
