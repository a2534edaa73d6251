import { Linking } from 'react-native';

/** The `position` of what stays at its place on the screen. In a low browser window the whole page scrolls, also what is 'absolute'. */
export const FIXED = 'fixed' as 'absolute';

/** Opens a web page in a new tab, which gets no access to this one. */
export const openWindow = (page: string) => Linking.openURL(page);

/** Opens a link in a new tab. False when the browser has blocked it, since the last press is too long ago or an answer came between. */
export async function openApp(link: string) {
  const tab = window.open(link);
  if (!tab) return false;
  // Browsers inside of other apps may have a single tab. They open the link in this one, whose storage must last until a step back.
  if (tab === window) return true;
  // Browsers only tell that a tab has opened if it is linked to this one, and such a tab gets a copy of this one's storage, with the
  // sign-in. Both end here, before the tab has loaded the link.
  tab.sessionStorage.clear();
  tab.opener = null;
  return true;
}
