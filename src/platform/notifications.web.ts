// A page receives nothing once it is closed, so the browser has no notifications: nothing is shown, kept or asked for.
import type { Channel, Content, Message, Presentation, Trigger } from './notifications';

/**
 * Passes the types on, so that importers find them here as well.
 */
export type { Channel, Content, Message, Presentation, Trigger };

/**
 * Typed as `boolean`, since the plain constant would have the type `false`.
 */
export const notificationsSupported: boolean = false;

export const setPresentationRule = (_rule: () => Promise<Presentation>) => {};
export const hasPermission = async () => false;
/**
 * Resolves to false at once, without a question from the browser.
 */
export const requestPermission = async () => false;
export const mayKeepTime = async () => false;
export const requestKeepingTime = async () => false;
export const setChannel = async (_id: string, _channel: Channel) => {};
/**
 * Null is also the phone's answer where it finds no channel.
 */
export const channelState = async (_id: string): Promise<{ shown: boolean; heard: boolean } | null> => null;
export const openChannelSettings = async (_id: string) => {};
/**
 * Plans nothing and still resolves, which fits the empty list of `scheduledIdentifiers`.
 */
export const schedule = async (_message: Message, _trigger: Trigger, _channelId: string) => {};
export const scheduledIdentifiers = async (): Promise<string[]> => [];
export const cancelScheduled = async (_identifier: string) => {};
export const cancelAllScheduled = async () => {};
/**
 * The listener is never called, but callers still get a function to end listening.
 */
export const onReceived = (_listener: (content: Content) => void) => () => {};
export const onTapped = (_listener: (content: Content, message: string) => void) => () => {};
/**
 * Null stands for "no token", as on phones when the token is empty.
 */
export const getPushToken = async (_projectId: string, _deviceId?: string): Promise<string | null> => null;
export const getDeviceToken = async (): Promise<string | null> => null;
export const endPushTokens = async () => {};
