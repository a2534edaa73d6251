import * as Notifications from 'expo-notifications';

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

const { HIGH, NONE } = Notifications.AndroidImportance;

export async function setChannel(id: string, { name, loud, sound, vibrationPattern }: Channel) {
  await Notifications.setNotificationChannelAsync(id, {
    name,
    importance: loud ? HIGH : NONE,
    sound: sound ? 'default' : null,
    ...(vibrationPattern && { vibrationPattern }),
  });
}

/** Android leaves a channel off that once was: only the person can turn it on again. */
export const isChannelBlocked = async (id: string) =>
  (await Notifications.getNotificationChannelAsync(id))?.importance === NONE;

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

let answered = '';

export function onTapped(listener: (content: Content) => void) {
  const answer = ({ notification }: Notifications.NotificationResponse) => {
    const tap = `${notification.request.identifier} ${notification.date}`;
    if (tap === answered) return;
    answered = tap;
    listener(notification.request.content);
  };
  const subscription = Notifications.addNotificationResponseReceivedListener(answer);
  // The tap that started the app came before anyone could listen.
  const first = Notifications.getLastNotificationResponse();
  if (first) answer(first);
  return () => subscription.remove();
}

export const getPushToken = async (projectId: string): Promise<string | null> =>
  (await Notifications.getExpoPushTokenAsync({ projectId })).data || null;
export const getDeviceToken = async (): Promise<string | null> =>
  (await Notifications.getDevicePushTokenAsync()).data || null;
