// The notifications of an Android phone in memory; tests get them in place of the package.
import type * as Notifications from 'expo-notifications';

export const AndroidImportance = { NONE: 2, DEFAULT: 5, HIGH: 6 };
export const AndroidNotificationPriority = { HIGH: 'high' };
export const SchedulableTriggerInputTypes = { DAILY: 'daily', TIME_INTERVAL: 'timeInterval', DATE: 'date' };

type Handler = Notifications.NotificationHandler | null;
type Tap = { notification: Partial<Notifications.Notification> };

const start = () => ({
  permission: 'granted',
  /** What the person answers when asked for the permission. */
  answer: 'granted',
  asked: 0,
  /** Whether the app may set alarms, so that reminders come on time. */
  exact: true,
  scheduled: new Map<string, Notifications.NotificationRequestInput>(),
  channels: new Map<string, Notifications.NotificationChannelInput>(),
  handler: null as Handler,
  received: new Set<(notification: Partial<Notifications.Notification>) => void>(),
  tapped: new Set<(tap: Tap) => void>(),
  lastTap: null as Tap | null,
  /** Gives the push token of a device name, or of the installation if there is no name. */
  pushToken: async (_projectId: string, _deviceId?: string): Promise<string> => 'push-token',
  deviceToken: async (): Promise<string> => 'device-token',
  /** How often the app has ended its push tokens. */
  ended: 0,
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

export const getExactAlarmPermissionsAsync = async () => ({ granted: phone.exact });
export const requestExactAlarmPermissionsAsync = async () => {
  phone.exact = true;
  return { granted: true };
};

export const getNotificationChannelAsync = async (id: string) => phone.channels.get(id) ?? null;
/** Behaves like Android: once a channel exists, an app can only rename it and turn it off. */
export const setNotificationChannelAsync = async (id: string, channel: Notifications.NotificationChannelInput) => {
  const before = phone.channels.get(id) ?? channel;
  const importance = Math.min(before.importance, channel.importance);
  phone.channels.set(id, { ...before, name: channel.name, importance });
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

export const getExpoPushTokenAsync = async ({ projectId, deviceId }: { projectId: string; deviceId?: string }) => ({
  data: await phone.pushToken(projectId, deviceId),
});
export const setAutoServerRegistrationEnabledAsync = async (_enabled: boolean) => {};
export const unregisterForNotificationsAsync = async () => {
  phone.ended++;
};
export const getDevicePushTokenAsync = async () => ({ data: await phone.deviceToken() });
