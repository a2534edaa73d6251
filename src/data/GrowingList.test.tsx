/*
 * Renders `GrowingList` with hand-made `list` objects, so no client or server takes part, and
 * looks at the texts on the screen. `none` holds the state of a list and `asked` its functions;
 * each test combines both and changes only what its case needs. The checks cover duplicate rows
 * and the choice between waiting, empty and failure texts.
 */
import { render, screen } from '@testing-library/react-native';
import Book from 'lucide-react-native/icons/book';
import { Words } from '@/ui/Words';
import { GrowingList } from './GrowingList';

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);

const none = { rows: [] as string[], loading: false, failed: false, more: false, loadingMore: false };
const asked = { loadMore: () => {}, restart: async () => {} };
const trouble = new Error('The canteen is closed');

test('a row that the school lists twice is shown once', async () => {
  const list = { ...none, ...asked, rows: ['Muna Madan', 'Shirish ko Phool', 'Muna Madan'] };
  const empty = { icon: Book, title: 'No books' };
  await render(<GrowingList list={list} id={(one) => one} row={(one) => <Words>{one}</Words>} empty={empty} />);
  expect(screen.getAllByText(/Muna|Phool/)).toHaveLength(2);
});

test.each([
  ['there are no rows', none, 'No books'],
  ['the first page is loading', { ...none, loading: true }, 'Loading books…'],
  ['the first page has no row that fits, but there are more pages', { ...none, more: true }, 'Loading books…'],
  ['the first page has failed', { ...none, failed: true, trouble }, 'The canteen is closed'],
  ['an answer has an error and no rows', { ...none, trouble }, 'The canteen is closed'],
  ['a later page has failed', { ...none, more: true, failure: trouble }, 'The canteen is closed'],
  [
    'a reload has failed and the old rows are still there',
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
  // Filtering all the possible texts catches an extra one as well as a missing one. With an old
  // row and `trouble`, the result is the failure and then "Muna Madan", since `said` sets the
  // order and not the screen.
  const said = ['No books', 'Loading books…', 'The canteen is closed', 'Muna Madan'];
  expect(said.filter((one) => screen.queryByText(one))).toEqual(texts);
});
