import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';

/** The `position` of what stays at its place on the screen, whatever scrolls. */
export const FIXED = 'absolute';

/** Shows a web page in a window of the app. */
export const openWindow = (page: string) => openBrowserAsync(page);

/** Opens a link in the app that it belongs to. True on phones; browsers may refuse. */
export async function openApp(link: string) {
  await Linking.openURL(link);
  return true;
}
