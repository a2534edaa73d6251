import { Linking } from 'react-native';

/** The `position` of what stays at its place on the screen. In a low browser window the whole page scrolls, also what is 'absolute'. */
export const FIXED = 'fixed' as 'absolute';

/** Opens a web page in a new tab, which gets no access to this one. */
export const openWindow = (page: string) => Linking.openURL(page);

/** Opens a link in a new tab. False when the browser would block it without a word, since the last press is too long ago. */
export async function openApp(link: string) {
  // Only a new tab that is linked to this one would report that it has opened, and a linked tab gets a copy of this tab's storage. So the
  // app asks whether the browser would let it open a tab now.
  if (navigator.userActivation?.isActive === false) return false;
  await openWindow(link);
  return true;
}
