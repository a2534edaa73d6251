/*
 * Renders both material screens with prepared answers and checks what they show and which
 * addresses they hand to the phone. The answers are given to `open` by the name of the query, and
 * `Linking.openURL` is replaced, so no browser is started.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { useLocalSearchParams } from 'expo-router';
import { Linking } from 'react-native';
import { labels, open, press, said } from '@/common/classes/testing';
import { API_URL } from '@/core/config';
import { MaterialDetailsScreen } from './MaterialDetailsScreen';
import { MaterialsScreen } from './MaterialsScreen';

// Jest lifts this call above the imports, so the details screen gets the replaced
// `useLocalSearchParams` while the rest of the router stays real.
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useLocalSearchParams: jest.fn() }));

const material = { id: '1', title: 'Rain', type: 'Article', description: 'Wet', courseId: null };
const attachments = [
  { id: '1', name: 'Stored', url: '/files/a b.pdf' },
  { id: '2', name: 'Missing', url: null },
];

test('an attachment opens at the school, and a link can only open a web page, never another app', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  jest.mocked(useLocalSearchParams).mockReturnValue({ id: '1' });
  const url = 'intent://scan/#Intent;end';
  await open(<MaterialDetailsScreen />, {
    GetMaterialDetails: () => ({ material: { ...material, url, createdAt: 'soon', content: '', attachments } }),
  });
  await screen.findByText('Wet');
  // Empty content leaves out its section, and the date "soon" leaves out its line because it can't
  // be read. The attachment with a null url must not be found by its label.
  expect([screen.queryByText('Content'), screen.queryByText(/Added on/), labels(/Missing/)]).toEqual([null, null, []]);
  await press('Stored');
  await press('Open External Link');
  await waitFor(() => expect(opened).toHaveBeenCalledTimes(2));
  expect(opened.mock.calls).toEqual([[`${API_URL}/files/a b.pdf`], [`${API_URL}/${url}`]]);
  opened.mockRejectedValue(new Error());
  await press('Stored');
  await waitFor(() => expect(said).toEqual(['Unable to open file: Please try again later.']));
});

// A null list counts as a failure, an empty one does not. In the last case 18:30 UTC on May 10
// must already be May 11, which is so in time zones at least 5:30 ahead of UTC.
test.each([
  [new Error('The line is down.'), 'Error loading materials: The line is down.'],
  [{ materials: null }, 'Error loading materials: The school has sent an empty answer. Please try again.'],
  [{ materials: [] }, 'No Materials Found'],
  [{ materials: [{ ...material, url: null, createdAt: '2024-05-10T18:30:00Z' }] }, 'Added on 5/11/2024'],
])('after the answer %j the list shows "%s"', async (answer, text) => {
  await open(<MaterialsScreen />, { GetMaterials: () => answer });
  await screen.findByText(text);
});
