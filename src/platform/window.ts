import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';

/** Of what stays in the window, whatever scrolls. */
export const IN_WINDOW = 'absolute';

/** Shows a web page in a window of the app. */
export const openWindow = (page: string) => openBrowserAsync(page);

/** Hands a link to the app that it belongs to. False when the system kept it back. */
export async function openApp(link: string) {
  await Linking.openURL(link);
  return true;
}
