/*
 * Gathers facts about the phone and the app from several Expo packages, under the same names that
 * device.web.ts gives to browsers.
 */
import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { Linking } from 'react-native';

export { randomUUID } from 'expo-crypto';
export { getIpAddressAsync } from 'expo-network';

export const { isDevice, osName, modelName } = Device;
export const { applicationId, nativeApplicationVersion: appVersion } = Application;

/** The app's own page in the phone's settings. */
export const openSettings = () => Linking.openSettings();
