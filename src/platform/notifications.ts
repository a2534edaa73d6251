import { applicationId } from 'expo-application';
import * as Notifications from 'expo-notifications';
import { Linking } from 'react-native';

export type Content = { title: string | null; body: string | null; data?: unknown };

export type Message = {
  identifier: string;
  title: string;
  subtitle?: string;
  body: string;
  data: Record<string, unknown>;
  color?: string;
};

/** When a notification comes: every day at a time of the phone's clock, once after some seconds, or once at a moment. */
export type Trigger = { hour: number; minute: number } | { seconds: number } | { date: Date };

export type Channel = { name: string; loud: boolean; sound: boolean; vibrationPattern?: number[] };

export type Presentation = {
  shouldShowAlert: boolean;
  shouldShowBanner: boolean;
  shouldShowList: boolean;
  shouldPlaySound: boolean;
  shouldSetBadge: boolean;
};

export const notificationsSupported = true;

/** `rule` decides how a notification is shown that arrives while the app is open. */
export function setPresentationRule(rule: () => Promise<Presentation>) {
  Notifications.setNotificationHandler({
    handleNotification: async () => {
      // `rule` also gives `shouldShowAlert`, an old name for banner and list together. The package would warn about it.
      const { shouldShowAlert: _, ...presentation } = await rule();
      return presentation;
    },
  });
}

export const hasPermission = async () => (await Notifications.getPermissionsAsync()).status === 'granted';
export const requestPermission = async () => (await Notifications.requestPermissionsAsync()).status === 'granted';

/** Whether Android lets the app's reminders come at their exact time. Otherwise it delays them to save the battery. */
export const mayKeepTime = async () => (await Notifications.getExactAlarmPermissionsAsync()).granted;
/** Opens the phone's settings, where the person can allow exact times, and ends when they come back. */
export const requestKeepingTime = async () => (await Notifications.requestExactAlarmPermissionsAsync()).granted;

const { DEFAULT, HIGH, NONE } = Notifications.AndroidImportance;

export async function setChannel(id: string, { name, loud, sound, vibrationPattern }: Channel) {
  await Notifications.setNotificationChannelAsync(id, {
    name,
    importance: loud ? HIGH : NONE,
    sound: sound ? 'default' : null,
    ...(vibrationPattern && { vibrationPattern }),
  });
}

/** How a channel is set now. The app can only create it; afterwards the person alone can change it, in the phone's settings. */
export async function channelState(id: string) {
  const channel = await Notifications.getNotificationChannelAsync(id);
  return channel && { shown: channel.importance !== NONE, heard: channel.importance >= DEFAULT && !!channel.sound };
}

export const openChannelSettings = (id: string) =>
  Linking.sendIntent('android.settings.CHANNEL_NOTIFICATION_SETTINGS', [
    { key: 'android.provider.extra.APP_PACKAGE', value: applicationId ?? '' },
    { key: 'android.provider.extra.CHANNEL_ID', value: id },
  ]).catch(() => Linking.openSettings());

function triggerInput(trigger: Trigger, channelId: string): Notifications.SchedulableNotificationTriggerInput {
  const { DAILY, TIME_INTERVAL, DATE } = Notifications.SchedulableTriggerInputTypes;
  if ('hour' in trigger) return { type: DAILY, ...trigger, channelId };
  if ('seconds' in trigger) return { type: TIME_INTERVAL, ...trigger, channelId };
  return { type: DATE, ...trigger, channelId };
}

/** Plans a notification that the phone itself will show. It replaces a planned one with the same identifier. */
export async function schedule({ identifier, ...content }: Message, trigger: Trigger, channelId: string) {
  const priority = Notifications.AndroidNotificationPriority.HIGH;
  await Notifications.scheduleNotificationAsync({
    identifier,
    content: { ...content, sound: true, priority },
    trigger: triggerInput(trigger, channelId),
  });
}

export const scheduledIdentifiers = async () =>
  (await Notifications.getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier);
export const cancelScheduled = (identifier: string) => Notifications.cancelScheduledNotificationAsync(identifier);
export const cancelAllScheduled = () => Notifications.cancelAllScheduledNotificationsAsync();

/** Listens to notifications that arrive while the app is open. Returns a function that ends this. */
export function onReceived(listener: (content: Content) => void) {
  const subscription = Notifications.addNotificationReceivedListener(({ request }) => listener(request.content));
  return () => subscription.remove();
}

/** Listens to taps on notifications. The same tap may be reported twice, and then `message` is the same. */
export function onTapped(listener: (content: Content, message: string) => void) {
  const answer = ({ notification: { request, date } }: Notifications.NotificationResponse) =>
    listener(request.content, `${request.identifier} ${date}`);
  const subscription = Notifications.addNotificationResponseReceivedListener(answer);
  // The tap that has started the app came before anything could listen, so it is read here.
  const first = Notifications.getLastNotificationResponse();
  if (first) answer(first);
  return () => subscription.remove();
}

/** The token under which push messages reach this phone. Each `deviceId` has its own; without one it is that of the installation. */
export async function getPushToken(projectId: string, deviceId?: string): Promise<string | null> {
  const { data } = await Notifications.getExpoPushTokenAsync({ projectId, deviceId });
  // Otherwise the package would register the installation's token again by itself, even after the person has signed out.
  await Notifications.setAutoServerRegistrationEnabledAsync(false);
  return data || null;
}
export const getDeviceToken = async (): Promise<string | null> =>
  (await Notifications.getDevicePushTokenAsync()).data || null;

/** Ends all tokens that were given so far: push messages to them don't arrive any more. */
export const endPushTokens = () => Notifications.unregisterForNotificationsAsync();
