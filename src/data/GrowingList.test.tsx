import { render, screen } from '@testing-library/react-native';
import Book from 'lucide-react-native/icons/book';
import { Words } from '@/ui/Words';
import { GrowingList } from './GrowingList';

// The package measures what it draws, and here nothing has a size.
jest.mock('@shopify/flash-list', () => ({ FlashList: require('react-native').FlatList }));
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);

const none = { rows: [] as string[], loading: false, failed: false, more: false, loadingMore: false };
const asked = { loadMore: () => {}, restart: async () => {} };
const trouble = new Error('The canteen is closed');

test.each([
  ['nothing came of it', none, 'No books'],
  ['it is on its way', { ...none, loading: true }, 'Loading books…'],
  ['the kept rows may stand on a later page', { ...none, more: true }, 'Loading books…'],
  ['it has failed', { ...none, failed: true, trouble }, 'The canteen is closed'],
  ['the rows are missing beside an error', { ...none, trouble }, 'The canteen is closed'],
  ['a later page did not come', { ...none, more: true, failure: trouble }, 'The canteen is closed'],
  [
    'a reload of its rows has failed',
    { ...none, rows: ['Muna Madan'], trouble },
    'The canteen is closed',
    'Muna Madan',
  ],
])('when %s, a list says so and nothing else', async (_, list, ...texts) => {
  await render(
    <GrowingList
      list={{ ...list, ...asked }}
      id={(one) => one}
      row={(one) => <Words>{one}</Words>}
      waiting="Loading books…"
      empty={{ icon: Book, title: 'No books' }}
    />,
  );
  const said = ['No books', 'Loading books…', 'The canteen is closed', 'Muna Madan'];
  expect(said.filter((one) => screen.queryByText(one))).toEqual(texts);
});
