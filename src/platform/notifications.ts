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

/** Every day at a time of the phone's clock, once after some seconds, or once at a moment. */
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

/** Decides how whatever arrives while the app is open is shown. */
export function setPresentationRule(rule: () => Promise<Presentation>) {
  Notifications.setNotificationHandler({
    handleNotification: async () => {
      // Banner and list say the same in today's words; the old one beside them only causes a warning.
      const { shouldShowAlert: _, ...presentation } = await rule();
      return presentation;
    },
  });
}

export const hasPermission = async () => (await Notifications.getPermissionsAsync()).status === 'granted';
export const requestPermission = async () => (await Notifications.requestPermissionsAsync()).status === 'granted';

/** Without it Android shows a reminder when it suits the battery. */
export const mayKeepTime = async () => (await Notifications.getExactAlarmPermissionsAsync()).granted;
/** Leads to the phone's settings, and ends when the person comes back. */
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

/** What has become of a channel: the app shapes it once, and from then on only the person can change it, in the phone's settings. */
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

/** Puts a message of the phone's own in the place of the one with the same identifier. */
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

/** Both listeners give back what ends them. */
export function onReceived(listener: (content: Content) => void) {
  const subscription = Notifications.addNotificationReceivedListener(({ request }) => listener(request.content));
  return () => subscription.remove();
}

/** `message` tells one message from all others; the same one may come more than once. */
export function onTapped(listener: (content: Content, message: string) => void) {
  const answer = ({ notification: { request, date } }: Notifications.NotificationResponse) =>
    listener(request.content, `${request.identifier} ${date}`);
  const subscription = Notifications.addNotificationResponseReceivedListener(answer);
  // The tap that started the app came before anyone could listen.
  const first = Notifications.getLastNotificationResponse();
  if (first) answer(first);
  return () => subscription.remove();
}

/** Each `deviceId` has a token of its own; without one it is that of the installation. */
export async function getPushToken(projectId: string, deviceId?: string): Promise<string | null> {
  const { data } = await Notifications.getExpoPushTokenAsync({ projectId, deviceId });
  // It would renew the installation's token behind the app's back, also for somebody who has signed out.
  await Notifications.setAutoServerRegistrationEnabledAsync(false);
  return data || null;
}
export const getDeviceToken = async (): Promise<string | null> =>
  (await Notifications.getDevicePushTokenAsync()).data || null;

/** From now on nothing arrives under the tokens of before. */
export const endPushTokens = () => Notifications.unregisterForNotificationsAsync();
