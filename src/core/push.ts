import Constants from 'expo-constants';
import { create } from 'zustand';
import { signInNumber, stands } from '@/data/signIn';
import { isDevice, randomUUID } from '@/platform/device';
import { endPushTokens, getDeviceToken, getPushToken } from '@/platform/notifications';
import { makeQueue, pause, within } from '@/platform/turns';
import { notificationsAllowed, setUpChannel } from './notifications';
import { plain } from './storage';
import { readPreferences } from './storedPreferences';
import { getUserDetails } from './tokens';

type PushTokens = {
  token?: string;
  fcmToken?: string;
  setToken: (token: string) => void;
  setFcmToken: (token: string) => void;
};

/** The device's push tokens, for as long as the app runs. */
export const useTokenDataStore = create<PushTokens>()((set) => ({
  setToken: (token) => set({ token }),
  setFcmToken: (fcmToken) => set({ fcmToken }),
}));

export type PushRegistrationResult = { pushToken: string | null; fcmToken: string | null };

const PATIENCE = 15_000;
const AGAIN = 30_000;
/** Under this key the phone stores the id of the person who gets push messages on it. */
const OWNER = 'pushOwner';
/** Under this key the phone stores the device id that it sends when it asks for push tokens. */
const DEVICE = 'pushDevice';

export const ensureDefaultAndroidChannel = () => setUpChannel('default');

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** What older and newer versions of the platform call a lost connection. */
const LOST = /Network request failed|fetch failed/;

async function requestTokens(): Promise<PushRegistrationResult | null> {
  if (!(await notificationsAllowed())) {
    console.log('Push notification permission not granted');
    return null;
  }
  await ensureDefaultAndroidChannel();
  const projectId = Constants.expoConfig?.extra?.eas?.projectId ?? Constants.easConfig?.projectId;
  if (!projectId) {
    console.warn('Project ID not found - push notifications will not work');
    return null;
  }
  const deviceId = (await plain.getItemAsync(DEVICE)) ?? undefined;
  const pushToken = await within(getPushToken(projectId, deviceId), PATIENCE, 'Push token request timeout');
  // The server uses the FCM token only if the push token doesn't work, so the phone can do without it.
  const fcmToken = await getDeviceToken().catch((error) => {
    console.log('Device push token unavailable:', messageOf(error));
    return null;
  });
  if (fcmToken) console.log('FCM device token registered for fallback channel');
  return { pushToken, fcmToken };
}

/**
 * Asks for the permission, and gets the tokens under which this phone receives push messages. It tries again after a lost connection or a
 * timeout. Gives null when there are no tokens.
 */
export async function registerForPushNotificationsAsync(
  attempt = 0,
  retries = 2,
): Promise<PushRegistrationResult | null> {
  if ((await readPreferences()).push === false) return null;
  if (!isDevice) {
    console.log('Push notifications are only available on physical devices');
    return null;
  }
  try {
    return await requestTokens();
  } catch (error) {
    const lost = LOST.test(messageOf(error));
    const late = messageOf(error).includes('timeout');
    if (attempt < retries && (lost || late)) {
      const wait = 2 ** attempt * 1000;
      console.log(`Push registration attempt ${attempt + 1}/${retries + 1} failed, trying again in ${wait / 1000} s`);
      await pause(wait);
      return registerForPushNotificationsAsync(attempt + 1, retries);
    }
    const what = lost ? 'failed due to network issue' : late ? 'timed out' : 'failed';
    console.warn('Push notification registration failed:', messageOf(error));
    console.warn(
      `Push notification registration ${what}. The app will continue to work, but push notifications ${lost ? 'will' : 'may'} not be available. Token registration will retry on next app restart.`,
    );
    return null;
  }
}

const inTurn = makeQueue();

/**
 * Ends this phone's push tokens if they belong to another person. Otherwise that person's messages would still come here. The phone also
 * takes a new device id, since it would get the same tokens again for the old one.
 */
async function endTokensOfOthers(userId?: string) {
  const owner = await plain.getItemAsync(OWNER);
  if (!owner || owner === userId) return;
  await endPushTokens();
  await plain.setItemAsync(DEVICE, randomUUID());
  await plain.deleteItemAsync(OWNER);
  useTokenDataStore.setState({ token: undefined, fcmToken: undefined });
}

/** Gets this phone's push tokens and puts them into `useTokenDataStore`, from where `AuthProvider` sends them to the server. */
export const registerForPush = () =>
  inTurn(async () => {
    await endTokensOfOthers((await getUserDetails())?.id);
    const { setToken, setFcmToken } = useTokenDataStore.getState();
    const tokens = await registerForPushNotificationsAsync();
    if (tokens?.pushToken) setToken(tokens.pushToken);
    else console.log('Push notifications not available - continuing without them');
    if (tokens?.fcmToken) setFcmToken(tokens.fcmToken);
  });

/**
 * Ends the push messages for a person who has signed out. Without a connection it tries again until it succeeds. If somebody signs in
 * meanwhile, it stops, and `claimPush` ends them.
 */
export async function leavePush() {
  const number = signInNumber();
  while (stands(number)) {
    try {
      return await inTurn(async () => endTokensOfOthers((await getUserDetails())?.id));
    } catch (error) {
      console.warn('Could not end the push messages yet:', messageOf(error));
      await pause(AGAIN);
    }
  }
}

/**
 * Notes that a push token belongs to this user, before the server gets it. Gives false when it was somebody else's: then it has been ended,
 * and a new one is requested.
 */
export async function claimPush(userId: string, token: string) {
  const current = () => useTokenDataStore.getState().token;
  const claimed = await inTurn(async () => {
    await endTokensOfOthers(userId);
    if (current() !== token) return false;
    await plain.setItemAsync(OWNER, userId);
    return true;
  });
  if (!current()) await registerForPush();
  return claimed;
}
