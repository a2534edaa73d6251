/*
 * Runs the record queries, the paging hook and the list screen against a real SQLite database in
 * memory, so that sorting and searching are tested as SQL and not as mocks. Only the module that
 * opens the database is replaced. Through `mockHold` a test can make a query fail or wait, which
 * is how errors and late answers are produced.
 */
import { DatabaseSync } from 'node:sqlite';
import { act, fireEvent, renderHook, screen, waitFor } from '@testing-library/react-native';
import { open, press } from '@/common/classes/testing';
import { GrammarListScreen } from './GrammarListScreen';
import { ensureGrammarTable, type GrammarRecord, getGrammarRecord, getGrammarRecords } from './records';
import { useGrammarRecords } from './useGrammarRecords';

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock". Renaming this one or `mockHold` would break the file.
 */
const mockDatabase = new DatabaseSync(':memory:');
/** The database calls this before each query, and waits for it. `values` are the query's values, such as the searched text. */
let mockHold: (values: unknown[]) => unknown = () => {};
jest.mock('@/platform/database', () => ({
  openDatabase: async () => ({
    execAsync: async (sql: string) => mockDatabase.exec(sql),
    getAllAsync: async (sql: string, ...values: (string | number)[]) => {
      await mockHold(values);
      return mockDatabase.prepare(sql).all(...values);
    },
  }),
}));

/**
 * Fields that are left out become null. As the table is new for each test, the ids count from 1 in
 * the order of the arguments.
 */
const add = (...records: Partial<GrammarRecord>[]) => {
  for (const { createdAt = null, original = null, corrections = null } of records)
    mockDatabase
      .prepare('INSERT INTO grammar_records (createdAt, original, corrections) VALUES (?, ?, ?)')
      .run(createdAt, original, corrections);
};
const originals = async (page: number, search?: string) =>
  (await getGrammarRecords(page, 10, search)).map(({ original }) => original);

beforeEach(async () => {
  mockHold = () => {};
  mockDatabase.exec('DROP TABLE IF EXISTS grammar_records');
  await ensureGrammarTable();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});

test('the newest record comes first, whatever its time zone, and a record without a time comes last', async () => {
  // 10:00 in Nepal is 04:15 UTC and belongs between 04:00 and 05:00. Sorted as plain text, it
  // would come first. "last week" can't be read as a time and goes to the end.
  add(
    { original: 'never', createdAt: 'last week' },
    { original: 'in Nepal', createdAt: '2024-07-17T10:00:00+05:45' },
    { original: 'later', createdAt: '2024-07-17T05:00:00.000Z' },
    { original: 'earlier', createdAt: '2024-07-17T04:00:00.000Z' },
  );
  // A second call, now with rows in the table: it must neither fail nor lose them.
  await ensureGrammarTable();
  expect(await originals(1)).toEqual(['later', 'in Nepal', 'earlier', 'never']);
  expect([(await getGrammarRecord(1))?.original, await getGrammarRecord(9)]).toEqual(['never', null]);
});

test('a search looks into the text and its corrections', async () => {
  const corrections = '[{"original":"go","corrected":"goes"}]';
  add({ original: 'My Grammar' }, { original: 'She go', corrections }, { corrections: '[]' }, {});
  const found = async (search: string) => (await getGrammarRecords(1, 10, search)).map(({ id }) => id);
  // Spaces around the word and capitals don't matter. "corrected" finds record 2 by a field name
  // in its stored JSON. "%" matches records with a text or corrections, but not record 4, where
  // both are null. The piece of SQL is only searched for as text and finds nothing, and two spaces
  // count as no search.
  expect(await Promise.all([' grammar ', 'goes', 'corrected', '%', "' OR 1=1 --", '  '].map(found))).toEqual([
    [1],
    [2],
    [2],
    [3, 2, 1],
    [],
    [4, 3, 2, 1],
  ]);
});

/**
 * Each record is a day newer than the one before, starting on 10 July. More than 22 would run past
 * the 31st and give dates that don't exist.
 */
const many = (count: number) =>
  Array.from({ length: count }, (_, at) => ({
    original: `Text ${at + 1}`,
    createdAt: `2024-07-${10 + at}T05:00:00Z`,
  }));

test('records load page by page, and a page that has failed loads again only after a press', async () => {
  // One more than a page of 10, so the second page holds a single record and ends the list.
  add(...many(11));
  const { result } = await renderHook(() => useGrammarRecords(''));
  await waitFor(() => expect(result.current).toMatchObject({ loading: false, more: true }));
  expect(result.current.rows).toHaveLength(10);

  mockHold = () => Promise.reject(new Error('The disk is full.'));
  await act(() => result.current.loadMore());
  expect(result.current).toMatchObject({ rows: { length: 10 }, more: true, failure: { message: 'The disk is full.' } });
  mockHold = () => {};
  // The database works again, yet a plain `loadMore` must not retry after a failure. Otherwise a
  // list that asks for more while it is scrolled would repeat a failing query again and again.
  // `loadMore(true)` stands for the press.
  await act(() => result.current.loadMore());
  expect(result.current.rows).toHaveLength(10);
  await act(() => result.current.loadMore(true));
  expect(result.current).toMatchObject({ rows: { length: 11 }, more: false, failure: undefined });
});

test('records that could not be read are not called missing, and the answer to an older search is dropped', async () => {
  mockHold = () => Promise.reject(new Error('The disk is full.'));
  await open(<GrammarListScreen />);
  await screen.findByText('The disk is full.');
  expect(screen.queryByText(/No records yet/)).toBeNull();
  mockHold = () => {};
  await press('Try Again');
  await screen.findByText('No records yet. Tap Capture to start.');

  add({ original: 'old' }, { original: 'new', corrections: 'no list' });
  let comeLate: (() => void) | undefined;
  // Holds back only the search for "old". For other queries this gives false, and they go on at
  // once.
  mockHold = ([pattern]) =>
    pattern === '%old%' &&
    new Promise<void>((come) => {
      comeLate = come;
    });
  const field = screen.getByLabelText('Search grammar records');
  await fireEvent.changeText(field, 'old');
  // Waits until the query for "old" has really begun. A change during the typing pause would
  // replace the word before it was ever searched for.
  await waitFor(() => expect(comeLate).toBeDefined());
  await fireEvent.changeText(field, ' new ');
  await screen.findByText('new');
  screen.getByText('0 corrections');
  // Lets the older answer arrive after the newer one is on the screen, where it must change
  // nothing.
  await act(async () => comeLate?.());
  expect(screen.queryByText('old')).toBeNull();
});
