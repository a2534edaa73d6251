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
/** For whom the server has this phone's tokens, and the name under which it gets new ones. */
const OWNER = 'pushOwner';
const DEVICE = 'pushDevice';

export const ensureDefaultAndroidChannel = () => setUpChannel('default');

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** The words of the platform for a lost connection, older and newer. */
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
  const deviceId = (await plain.get(DEVICE)) ?? undefined;
  const pushToken = await within(getPushToken(projectId, deviceId), PATIENCE, 'Push token request timeout');
  // The server falls back on this one; without it the first still serves.
  const fcmToken = await getDeviceToken().catch((error) => {
    console.log('Device push token unavailable:', messageOf(error));
    return null;
  });
  if (fcmToken) console.log('FCM device token registered for fallback channel');
  return { pushToken, fcmToken };
}

/**
 * Gets the tokens under which this phone receives push messages, after asking for the permission. Null when there are none to get;
 * a lost connection and a silent service are tried again first.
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

/** Ends the tokens that the server has for anybody else. It would go on sending to them, so the next ones are others. */
async function endUnlessOf(userId?: string) {
  const owner = await plain.get(OWNER);
  if (!owner || owner === userId) return;
  await endPushTokens();
  await plain.set(DEVICE, randomUUID());
  await plain.remove(OWNER);
  useTokenDataStore.setState({ token: undefined, fcmToken: undefined });
}

/** Publishes the tokens under which this phone can be reached, for whoever is signed in. */
export const registerForPush = () =>
  inTurn(async () => {
    await endUnlessOf((await getUserDetails())?.id);
    const { setToken, setFcmToken } = useTokenDataStore.getState();
    const tokens = await registerForPushNotificationsAsync();
    if (tokens?.pushToken) setToken(tokens.pushToken);
    else console.log('Push notifications not available - continuing without them');
    if (tokens?.fcmToken) setFcmToken(tokens.fcmToken);
  });

/**
 * Whoever is no longer signed in gets no more messages here. Without a line nobody can be told, so it is tried again until that is
 * done; when somebody signs in meanwhile, `claimPush` does it.
 */
export async function leavePush() {
  const number = signInNumber();
  while (stands(number)) {
    try {
      return await inTurn(async () => endUnlessOf((await getUserDetails())?.id));
    } catch (error) {
      console.warn('Could not end the push messages yet:', messageOf(error));
      await pause(AGAIN);
    }
  }
}

/** Before the server gets a token for somebody. False when it was somebody else's: another one comes in its place. */
export async function claimPush(userId: string, token: string) {
  const current = () => useTokenDataStore.getState().token;
  const claimed = await inTurn(async () => {
    await endUnlessOf(userId);
    if (current() !== token) return false;
    await plain.set(OWNER, userId);
    return true;
  });
  if (!current()) await registerForPush();
  return claimed;
}
