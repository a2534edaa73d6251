import { Linking } from 'react-native';
import { inBrowser } from '@/platform/browser';
import { openApp, openWindow } from '@/platform/window';
import { confirm, tell } from '@/ui/dialogs';
import { latinDigits } from '@/ui/text';
import { toast } from '@/ui/toast';

/**
 * The message when no app can open a link: a line for a toast, a title and a text for a dialog, or '' for no message. A tablet without a
 * SIM card can't call, and not every phone has an app for mail.
 */
type Refused = { refused?: string | readonly [title: string, text: string] };

/** Opens an address and gives whether that has worked. */
async function open(
  address: string,
  { refused = 'No app on this device can open this.' }: Refused,
  by: (address: string) => Promise<unknown> = (link) => Linking.openURL(link),
) {
  try {
    await by(address);
    return true;
  } catch (error) {
    console.warn('Could not open a link:', error);
    if (typeof refused !== 'string') tell(...refused);
    else if (refused) toast('error', refused);
    return false;
  }
}

/** Encodes a text as one part of a link, except for the "@" of a mail address. */
const encoded = (text: string) => encodeURIComponent(text).replace(/%40/g, '@');

export const dial = (number: string, options: Refused = {}) =>
  open(`tel:${encoded(latinDigits(number)).replace(/%2B/g, '+')}`, options);

export function mail(address: string, subject = '', text = '', options: Refused = {}) {
  const parts = Object.entries({ subject, body: text }).filter(([, part]) => part);
  const query = parts.map(([name, part]) => `${name}=${encoded(part)}`).join('&');
  return open(`mailto:${encoded(address)}${query && `?${query}`}`, options);
}

/** Looks for a postal address in the phone's map app, or in a browser on a page with a map. */
export function findOnMap(address: string, options: Refused = {}) {
  const words = encodeURIComponent(address);
  return open(inBrowser ? `https://www.google.com/maps/search/?api=1&query=${words}` : `geo:0,0?q=${words}`, options);
}

export const openMap = (latitude: number, longitude: number, options: Refused = {}) =>
  open(`https://www.google.com/maps/search/?api=1&query=${latitude},${longitude}`, options);

/** Whether an address is a web page. Other kinds of links could start anything on the phone. */
export const isPage = (address: unknown): address is string =>
  typeof address === 'string' && /^https?:\/\//i.test(address);

/** Adds "https://" to an address that somebody has written without it, such as "www.school.np/notices". */
const withHttps = (address: string) =>
  /^[a-z\d-]+(\.[a-z\d-]+)+([/?#]|$)/i.test(address.trim()) ? `https://${address.trim()}` : address;

/** Opens a web page in the browser, or with `inside` in a window over the app. */
export const openPage = (address: string, { inside = false, ...options }: Refused & { inside?: boolean } = {}) =>
  open(withHttps(address), options, async (page) => {
    if (!isPage(page)) throw new Error('This is no web page.');
    await (inside ? openWindow(page) : Linking.openURL(page));
  });

/** Opens a meeting or a recording in its own app. Ends when that app is in front, or when the person was told that it can't be opened. */
export const openUrl = (link: string) =>
  open(
    link,
    { refused: ['Link unavailable', 'This meeting link cannot be opened on this device.'] },
    async (meeting) => {
      if (inBrowser && !isPage(meeting)) throw new Error('This is no web page.');
      if (await openApp(meeting)) return;
      const again = await confirm('Open the link', 'The browser did not open it by itself.', 'Open');
      if (again && !(await openApp(meeting))) throw new Error('The browser opens no windows.');
    },
  );
