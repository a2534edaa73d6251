import { openBrowserAsync } from 'expo-web-browser';

/** Shows a web page in a window of the app. */
export const openWindow = (page: string) => openBrowserAsync(page);
