import { Linking } from 'react-native';

/** In a low window the page scrolls with all that it holds. */
export const IN_WINDOW = 'fixed' as 'absolute';

/** A window of its own, which can't reach back into this one. */
export const openWindow = (page: string) => Linking.openURL(page);

/** The same, and whether it opened: long after a press browsers keep a window back without a word. */
export async function openApp(link: string) {
  // The window itself can't tell: one that can would begin with a copy of this tab's store.
  if (navigator.userActivation?.isActive === false) return false;
  await openWindow(link);
  return true;
}
