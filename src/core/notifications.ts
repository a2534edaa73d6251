import { openSettings } from '@/platform/device';
import { type Channel, type Content, hasPermission, requestPermission, setChannel } from '@/platform/notifications';
import { ask } from '@/ui/dialogs';
import { isPage, openPage } from './links';
import { createPersonal } from './signIn';
import { readPreferences } from './storedPreferences';

const CHANNELS = {
  default: 'Kelvra School Notifications',
  'daily-morning-v2': 'Kelvra School Morning Reminders',
  'shift-attendance-v1': 'Shift Attendance',
};

/** Creates the channel or brings it up to date. */
export const setUpChannel = (id: keyof typeof CHANNELS, changes: Partial<Channel> = {}) =>
  setChannel(id, { name: CHANNELS[id], loud: true, sound: true, vibrationPattern: [0, 250, 250, 250], ...changes });

/** Asks the person once when it isn't known that they allow notifications. */
export const notificationsAllowed = async () => (await hasPermission()) || requestPermission();

/** Only the phone's settings can allow what was refused there. */
export async function offerSettings() {
  const text = 'Allow notifications in your device settings to receive school updates.';
  if (await ask('Permission needed', text, 'Open settings', { no: 'Not now' })) await openSettings();
}

/** What arrives while the app is open is shown as the preferences say, and by their defaults when they can't be read. */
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

/** The last notification that is more than a push message. */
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

/** Some senders put the data in as text. */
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

/** News opens as a page over the app, anything else in the sheet of the notices. */
export function openTappedNotification(content: Content) {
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
