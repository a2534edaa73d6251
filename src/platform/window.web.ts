import { Linking } from 'react-native';

/** A window of its own, which can't reach back into this one. */
export const openWindow = (page: string) => Linking.openURL(page);

/** The same, and whether it opened: long after a press browsers keep a window back without a word. */
export async function handOver(link: string) {
  // With "noopener" a browser never tells whether the window opened.
  const opened = window.open(link, '_blank');
  if (opened) opened.opener = null;
  return opened !== null;
}
