import { Linking } from 'react-native';

/** The `position` of what stays at its place on the screen. In a low browser window the whole page scrolls, also what is 'absolute'. */
export const FIXED = 'fixed' as 'absolute';

/** Opens a web page in a new tab, which gets no access to this one. */
export const openWindow = (page: string) => Linking.openURL(page);

/** Opens a link in a new tab. False when the browser would block it without a word, since the last press is too long ago. */
export async function openApp(link: string) {
  // The tab itself can't tell whether it opened. It could if it were linked to this one, but then it would get a copy of this one's storage.
  if (navigator.userActivation?.isActive === false) return false;
  await openWindow(link);
  return true;
}
