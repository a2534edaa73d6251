// The notifications of an Android phone in memory; tests get them in place of the package.
import type * as Notifications from 'expo-notifications';

export const AndroidImportance = { NONE: 2, HIGH: 6 };
export const AndroidNotificationPriority = { HIGH: 'high' };
export const SchedulableTriggerInputTypes = { DAILY: 'daily', TIME_INTERVAL: 'timeInterval', DATE: 'date' };

type Handler = Notifications.NotificationHandler | null;
type Tap = { notification: Partial<Notifications.Notification> };

const start = () => ({
  permission: 'granted',
  /** What the person says when asked. */
  answer: 'granted',
  asked: 0,
  scheduled: new Map<string, Notifications.NotificationRequestInput>(),
  channels: new Map<string, Notifications.NotificationChannelInput>(),
  handler: null as Handler,
  received: new Set<(notification: Partial<Notifications.Notification>) => void>(),
  tapped: new Set<(tap: Tap) => void>(),
  lastTap: null as Tap | null,
  pushToken: async (_projectId: string): Promise<string> => 'push-token',
  deviceToken: async (): Promise<string> => 'device-token',
});
export const phone = start();
export const resetPhone = () => Object.assign(phone, start());

const listen = <Listener>(listeners: Set<Listener>, listener: Listener) => {
  listeners.add(listener);
  return { remove: () => listeners.delete(listener) };
};

export const setNotificationHandler = (handler: Handler) => {
  phone.handler = handler;
};
export const getPermissionsAsync = async () => ({ status: phone.permission });
export const requestPermissionsAsync = async () => {
  phone.asked++;
  phone.permission = phone.answer;
  return { status: phone.permission };
};

export const getNotificationChannelAsync = async (id: string) => phone.channels.get(id) ?? null;
/** Like the system, which lets an app turn a channel off but never on again. */
export const setNotificationChannelAsync = async (id: string, channel: Notifications.NotificationChannelInput) => {
  const importance = Math.min(phone.channels.get(id)?.importance ?? channel.importance, channel.importance);
  phone.channels.set(id, { ...channel, importance });
};

export const getAllScheduledNotificationsAsync = async () => [...phone.scheduled.values()];
export const scheduleNotificationAsync = async (request: Notifications.NotificationRequestInput) => {
  phone.scheduled.set(request.identifier ?? '', request);
  return request.identifier;
};
export const cancelScheduledNotificationAsync = async (identifier: string) => {
  phone.scheduled.delete(identifier);
};
export const cancelAllScheduledNotificationsAsync = async () => phone.scheduled.clear();

export const addNotificationReceivedListener = (listener: Parameters<typeof phone.received.add>[0]) =>
  listen(phone.received, listener);
export const addNotificationResponseReceivedListener = (listener: Parameters<typeof phone.tapped.add>[0]) =>
  listen(phone.tapped, listener);
export const getLastNotificationResponse = () => phone.lastTap;

export const getExpoPushTokenAsync = async ({ projectId }: { projectId: string }) => ({
  data: await phone.pushToken(projectId),
});
export const getDevicePushTokenAsync = async () => ({ data: await phone.deviceToken() });
