/*
 * Checks which link each helper hands to the phone and what the person reads when that fails. The
 * helpers run down to a spied `Linking.openURL` or a mocked browser window, so the recorded calls
 * are finished links; only the last test replaces `openApp`, to act out a blocked window. Messages
 * are read from the toast store, `said` and `titles()`.
 */
import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';
import * as outside from '@/platform/window';
import { agree, onDialog, said, titles } from '@/ui/testing';
import { useToast } from '@/ui/toast';
import { dial, findOnMap, mail, openMap, openPage, openUrl } from './links';

jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn(async () => ({})) }));
const openURL = jest.spyOn(Linking, 'openURL');

beforeEach(() => {
  jest.clearAllMocks();
  onDialog(({ answer }) => answer(0));
  // Clearing the mocks forgets their calls but keeps their behaviour, so a rejection set by one
  // test would last into the next without this line.
  openURL.mockResolvedValue(undefined);
  useToast.setState({ shown: null });
});

// In the `bcc` row, "?" and "=" become %3F and %3D, so the text stays part of the address and adds
// no field to the mail, and the empty subject is dropped. `openPage` encodes nothing: the %20 in
// its row must not become %2520.
test.each([
  [() => dial('+977 1-4480'), 'tel:+977%201-4480'],
  [() => dial('०१-४४८०'), 'tel:01-4480'],
  [() => dial('14;ext=2?x#*'), 'tel:14%3Bext%3D2%3Fx%23*'],
  [() => mail('ram@school.np'), 'mailto:ram@school.np'],
  [
    () => mail('ram@school.np', 'Fees & more', '5 + 5'),
    'mailto:ram@school.np?subject=Fees%20%26%20more&body=5%20%2B%205',
  ],
  [() => mail('x@y.np?bcc=thief@z.np', '', 'a'), 'mailto:x@y.np%3Fbcc%3Dthief@z.np?body=a'],
  [() => openMap(27.7172453, -85), 'https://www.google.com/maps/search/?api=1&query=27.7172453,-85'],
  [() => findOnMap('Naya Baneshwor 10, #5'), 'geo:0,0?q=Naya%20Baneshwor%2010%2C%20%235'],
  [() => openPage('HTTPS://school.np/a?b=%20#c'), 'HTTPS://school.np/a?b=%20#c'],
  [() => openPage(' www.school.np/notices'), 'https://www.school.np/notices'],
])('what stands in a link is encoded: %s', async (open, link) => {
  await open();
  expect(openURL.mock.calls).toEqual([[link]]);
  expect(useToast.getState().shown).toBeNull();
});

test('a web page opens in a window over the app, and no other link does', async () => {
  await openPage('https://school.np', { inside: true });
  for (const other of ['intent://pay#Intent;end', 'javascript:alert(1)', 'no page', ''])
    for (const inside of [true, false]) await openPage(other, { inside, refused: '' });
  expect(jest.mocked(openBrowserAsync).mock.calls).toEqual([['https://school.np']]);
  expect(openURL).not.toHaveBeenCalled();
  expect(useToast.getState().shown).toBeNull();
});

test('when no app can open a link, the person reads the message of the screen', async () => {
  openURL.mockRejectedValue(new Error('No Activity found to handle Intent'));
  await dial('1');
  expect(useToast.getState().shown?.title).toBe('No app on this device can open this.');
  await mail('a@b', '', '', { refused: 'No mail here.' });
  expect(useToast.getState().shown?.title).toBe('No mail here.');
  useToast.setState({ shown: null });
  await openMap(1, 2, { refused: '' });
  expect(said).toEqual([]);
  await openPage('https://school.np', { refused: ['Link unavailable', 'Not on this phone.'] });
  expect(said).toEqual(['Link unavailable: Not on this phone.']);
  expect(useToast.getState().shown).toBeNull();
});

test('a meeting opens in its own app; if the browser blocks its window, another tap opens it', async () => {
  await openUrl('zoommtg://zoom.us/join?confno=1');
  expect(openURL.mock.calls).toEqual([['zoommtg://zoom.us/join?confno=1']]);
  // A rejection is no blocked window: the error ends the attempt at once, so only the message
  // appears and no offer to try again.
  openURL.mockRejectedValue(new Error('No Activity found to handle Intent'));
  await openUrl('teams:1');
  expect(titles()).toEqual(['Link unavailable']);

  const open = jest.spyOn(outside, 'openApp').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  onDialog(agree);
  await openUrl('https://meet.school.np/1');
  expect([titles(), open.mock.calls.length]).toEqual([['Open the link'], 2]);
  // The call count goes on from 2. Declining leaves it at one more attempt, 3 in all, and brings
  // no "Link unavailable", since the person has chosen not to go on.
  open.mockResolvedValue(false);
  onDialog(({ answer }) => answer(0));
  await openUrl('https://meet.school.np/1');
  expect([titles(), open.mock.calls.length]).toEqual([['Open the link'], 3]);
});
