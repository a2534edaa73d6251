/*
 * Runs the two list hooks and `useSend` through a real Apollo client whose server is the function
 * `page`, which answers from `board`. The module variables steer that server: `hold` delays its
 * answers, `broken` makes it fail, `total` sets the count it names, and `asked` records which
 * pages it was asked for. Most tests open a list, change one of these, let the hook react inside
 * `act`, and compare the rows on the screen with the board. Since the variables and the client are
 * shared, `beforeEach` has to reset them all.
 */
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { clientOf, settled } from '@/common/testing';
import { useNumberedPages } from './numbered';
import { usePagedList } from './paged';
import { useSend } from './send';

/** The school's notices, newest first, as "id" or "id: title". */
let board: string[];
/**
 * Turns the number of matching rows into the total that the server names. While it is undefined,
 * the server names none.
 */
let total: ((count: number) => number | string) | undefined;
let broken = false;
/**
 * The page numbers in the order in which they reached the server, including those that failed,
 * since `page` notes the number before it throws.
 */
let asked: number[];
/**
 * While this is set, an answer waits for the promise. Tests take its resolver out as `arrive` and
 * call that when the answer should come.
 */
let hold: Promise<void> | undefined;

/**
 * Cuts one page out of the matching rows. With a limit of 2, page 2 is `slice(2, 4)`, and a page
 * past the end is an empty list, not an error.
 */
function page({ page, limit, category }: { page: number; limit: number; category?: string }) {
  asked.push(page);
  if (broken) throw new TypeError('Network request failed');
  const all = board.filter((one) => !category || one.includes(category));
  const data = all.slice((page - 1) * limit, page * limit).map((one) => ({
    __typename: 'Notice',
    noticeId: one.split(':')[0],
    title: one,
    content: '',
    category: '',
    priority: '',
    createdAt: '',
  }));
  return { data: { notices: { __typename: 'NoticeList', data, total: total?.(all.length) } } };
}

/**
 * Every request except the mutation `CreateNotice` is answered as a page of notices.
 */
const client = clientOf(async ({ operationName, variables }) => {
  if (operationName === 'CreateNotice') return { data: { createNotice: { success: true, message: '' } } };
  // On a slow line an answer comes late, but it shows what the school had at first.
  const answer = hold && page(variables as never);
  // With `hold` set, `page` has already run, so a change of `board` during the wait doesn't reach
  // this answer. Without it, `page` runs once in the next line. Either way a request stands in
  // `asked` only once.
  await hold;
  return answer ?? page(variables as never);
});
const wrapper = ({ children }: { children: ReactNode }) => <ApolloProvider client={client}>{children}</ApolloProvider>;

// The store is cleared too, since pages cached by one test could otherwise answer the questions of
// the next.
beforeEach(async () => {
  await client.clearStore();
  [board, asked, total, broken, hold] = [['1', '2', '3', '4', '5', '6', '7'], [], undefined, false, undefined];
});

type Row = { noticeId: string | null; title: string | null };
/**
 * `size` has to equal `limit`, since the hook works out from it which page a row is on. Without a
 * category the key is left out altogether, so a test that names the variables of a page must leave
 * it out too.
 */
const list = (category = '', keep?: (row: Row) => boolean) => ({
  query: GET_ALL_SCHOOL_NOTICES,
  filters: { limit: 2, ...(category && { category }) } as never,
  page: (page: number) => ({ page }),
  size: 2,
  read: ({ notices }: { notices: { data: (Row | null)[] | null } | null }) => ({
    rows: (notices?.data ?? []) as Row[],
    total: total?.(board.length),
  }),
  id: (row: Row) => row.noticeId,
  keep,
});

/**
 * Both hooks run in one component, so a mutation sent with `change` meets a list that is mounted.
 * The helpers read `result.current` at each call, because the hook returns a new object with each
 * render and an older one keeps the rows of its time.
 */
async function open(category?: string, keep?: (row: Row) => boolean) {
  const { result, rerender } = await renderHook(
    (props: { category?: string }) => ({
      list: usePagedList(list(props.category, keep) as never) as ReturnType<typeof usePagedList<unknown, never, Row>>,
      send: useSend(CREATE_NOTICE)[0],
    }),
    { wrapper, initialProps: { category } },
  );
  await settled();
  return {
    now: () => result.current.list,
    titles: () => result.current.list.rows.map((row) => row.title).join(' '),
    more: () => act(async () => void (await result.current.list.loadMore())),
    change: () => act(async () => void (await result.current.send({ input: {} as never }))),
    filter: (next: string) => rerender({ category: next }),
  };
}

// Seven rows make pages of 2, 2, 2 and 1, and the short fourth page is the end. Only a total of 12
// still promises rows after it, so page 5 is asked for as well and comes empty.
test('grows to its end, none twice, whatever total the server names', async () => {
  // The list ignores a total that is smaller than the number of its rows.
  for (const counted of [undefined, (count: number) => count, String, () => 0, (count: number) => count + 5]) {
    [total, asked] = [counted, []];
    await client.clearStore();
    const { now, titles, more } = await open();
    for (let step = 0; step < 8; step++) {
      const { loadMore } = now();
      // Two calls in the same moment must ask for one page only. The third call comes from the
      // same old render, so it still aims at 2 + 1 = 3 rows in the first step, although 4 have
      // come by then.
      await act(() => Promise.all([loadMore(), loadMore()]));
      await act(() => loadMore());
    }
    await more();
    expect(titles()).toBe('1 2 3 4 5 6 7');
    expect(now().more).toBe(false);
    expect(asked).toEqual(counted?.(7) === 12 ? [1, 2, 3, 4, 5] : [1, 2, 3, 4]);
  }
});

test('a list is not drawn again and again while its next page is on its way', async () => {
  const { now, more } = await open();
  let arrive = () => {};
  hold = new Promise((done) => {
    arrive = done;
  });
  // The promise isn't awaited, because it can't settle before `arrive` is called and the test
  // would hang.
  await act(async () => void now().loadMore());
  // The end is still in sight, and the list says so after each drawing.
  const drawn = now();
  expect(drawn.loadingMore).toBe(true);
  await act(async () => void drawn.loadMore());
  // The hook builds a new object in each render, so the same object means that nothing was
  // rendered in between.
  expect(now()).toBe(drawn);
  hold = undefined;
  await act(async () => arrive());
  await more();
  expect(now().rows).toHaveLength(6);
});

// These titles have nothing before the colon, so the rows can't be told apart by `noticeId` and
// must not be dropped as duplicates. Four rows fill two pages, so that only an empty third one
// shows the end.
test('rows without an id all stand, and end', async () => {
  board = [': a', ': b', ': c', ': d'];
  const { now, titles, more } = await open();
  for (let step = 0; step < 4; step++) await more();
  expect([titles(), now().more]).toEqual([board.join(' '), false]);
});

// No row is reported as in sight here, so the hook takes all pages as being in sight and renews
// each of them.
test('every page follows a change: a deleted row is gone, a pushed one stands, a new state shows', async () => {
  const { titles, more, change, now } = await open();
  await more();
  await more();
  expect(titles()).toBe('1 2 3 4 5 6');
  // Row 4 is gone and row 5 has a new title under the same id. Three pages then hold six rows, so
  // 7 moves up onto the third.
  board = ['1', '2', '3', '5: read', '6', '7'];
  await change();
  await waitFor(() => expect(titles()).toBe('1 2 3 5: read 6 7'));
  // Somebody comes back to the app. The first page is the same as before, but a later one has changed.
  board = ['1', '2', '3', '5', '6', '7'];
  await act(async () => void (await client.refetchObservableQueries()));
  await waitFor(() => expect(titles()).toBe('1 2 3 5 6 7'));
  // Somebody else has written a notice, which shows on the first page.
  board = ['0', ...board];
  await act(async () => void (await now().refetch()));
  // The new row pushes 7 off the third page. It comes back only with the fourth, which the next
  // step loads.
  await waitFor(() => expect(titles()).toBe('0 1 2 3 5 6'));
  await more();
  await waitFor(() => expect(titles()).toBe('0 1 2 3 5 6 7'));
});

// The reload starts while the board is still the old one, and `hold` keeps its answer back. The
// two cases let that answer in during the mutation or after it.
test.each(['before', 'after'])('no page shows what it was before a change, when that arrives %s it', async (when) => {
  const { titles, more, change } = await open();
  await more();
  let arrive = () => {};
  hold = new Promise((done) => {
    arrive = done;
  });
  await act(async () => void client.refetchObservableQueries());
  board = ['1: read', '2', '3: read', '4'];
  // `late` keeps the promise, so that `hold` can be emptied and the questions after the change are
  // answered at once.
  const late = hold;
  hold = undefined;
  if (when === 'before') setTimeout(arrive);
  await change();
  // In the case "before", `arrive` may have run already. A second call does nothing, since a
  // promise settles only once.
  await act(async () => arrive());
  await act(() => late);
  await waitFor(() => expect(titles()).toBe('1: read 2 3: read 4'));
});

// Twelve pages of two rows are loaded. The row at index 14 is on page 8, as 14 / 2 + 1 = 8, and a
// reload brings that page with one neighbour on each side.
test('back on the line only the rows in sight come anew, and others once they are looked at', async () => {
  board = [...Array(24)].map((_, at) => String(at + 1));
  const { now, more } = await open();
  for (let page = 2; page <= 12; page++) await more();
  now().see({ viewableItems: [{ index: 14 }] });
  asked = [];
  let arrive = () => {};
  await act(async () => {
    const first = client.refetchObservableQueries();
    // Lets the question for page 1 go out before `hold` is set, so that page 1 is answered and
    // only the later pages wait.
    await Promise.resolve();
    hold = new Promise((done) => {
      arrive = done;
    });
    await first;
  });
  await settled();
  // Page 1 has to be first, but the others may go out in any order, so they are sorted before the
  // comparison.
  expect([asked[0], ...asked.slice(1).sort()]).toEqual([1, 7, 8, 9]);
  hold = undefined;
  await act(async () => arrive());
  await settled();
  // Indexes 1 and 4 are on pages 1 and 3. With the neighbour, pages 2, 3 and 4 are due, while page
  // 1 is already new.
  await act(async () => now().see({ viewableItems: [{ index: 1 }, { index: 4 }] }));
  expect(asked.slice(4).sort()).toEqual([2, 3, 4]);
  // Index 3 is on page 2, and pages 1 to 3 have all been renewed, so the count stays at 4 + 3 = 7.
  await act(async () => now().see({ viewableItems: [{ index: 3 }] }));
  expect(asked).toHaveLength(7);
  // A page that fails leaves its rows, and the list says that they are old.
  broken = true;
  board = ['0', ...board];
  await act(async () => void (await now().refetch()));
  expect([now().rows.length, now().trouble?.message]).toEqual([24, 'Network request failed']);
});

// A plain `loadMore` stops at a failure, so that a list whose end stays in sight doesn't ask
// without pause. `loadMore(true)` or a reload of the first page opens the way again.
test('a page that does not come says so and can be asked for again; what is late is dropped', async () => {
  const { now, titles, more, filter } = await open();
  broken = true;
  await more();
  expect([titles(), now().failure?.message, now().more]).toEqual(['1 2', 'Network request failed', true]);
  broken = false;
  // The end of the list is still in sight, but after a failure only "Try Again" loads more.
  await more();
  expect([titles(), now().loadingMore]).toEqual(['1 2', false]);
  await act(async () => void (await now().loadMore(true)));
  expect([titles(), now().failure]).toEqual(['1 2 3 4', undefined]);
  broken = true;
  await more();
  broken = false;
  // The connection is back.
  await act(async () => void (await now().refetch()));
  await more();
  expect(titles()).toBe('1 2 3 4 5 6');

  let arrive = () => {};
  hold = new Promise((done) => {
    arrive = done;
  });
  let late: unknown;
  await act(async () => {
    // Page 4 of the unfiltered list is kept on its way while the filter changes. Its answer
    // belongs to the old filters and must not join the new rows.
    late = now().loadMore();
  });
  hold = undefined;
  board = ['b1', 'b2', ...board];
  await filter('b');
  await act(async () => {
    arrive();
    await late;
  });
  await waitFor(() => expect(titles()).toBe('b1 b2'));
  // The whole app is loaded again, as after a change of year. The old later pages are gone.
  await act(async () => void (await client.resetStore()));
  await waitFor(() => expect(titles()).toBe('b1 b2'));
});

// The server is broken by the time the cache changes, so the new title can only have come through
// the hook's watch on the cached page.
test('what a press changes shows on a later page at once, also when nothing can be loaded', async () => {
  const { titles, more } = await open();
  await more();
  broken = true;
  // These must be exactly the variables that the hook sends for page 2, or the update would touch
  // another entry of the cache.
  const second = { query: GET_ALL_SCHOOL_NOTICES, variables: { limit: 2, page: 2 } };
  await act(async () => {
    client.cache.updateQuery(second, (data) =>
      JSON.parse(JSON.stringify(data).replace('"title":"3"', '"title":"read"')),
    );
  });
  await waitFor(() => expect(titles()).toBe('1 2 read 4'));
});

// `resetStore` cuts off the question for page 3. The hook must not take that for a failed page, or
// the list would wait for "Try Again".
test('an emptied cache takes no page from the screen, and is no failure of the page on its way', async () => {
  const { now, titles, more } = await open();
  await more();
  let arrive = () => {};
  hold = new Promise((done) => {
    arrive = done;
  });
  await act(async () => void now().loadMore());
  expect(now().loadingMore).toBe(true);
  hold = undefined;
  await act(async () => void (await client.resetStore()));
  expect([titles(), now().failure]).toEqual(['1 2 3 4', undefined]);
  await act(async () => arrive());
  await more();
  expect(titles()).toBe('1 2 3 4 5 6');
});

// With `keep`, the list wants a full page of 2 shown rows. Pages 1 and 2 show none and page 3
// shows one, so it goes on to page 4 and stops at three.
test('a list that is filtered here brings pages until something shows', async () => {
  board = ['1', '2', '3', '4', '5 x', '6', '7 x', '8 x', '9'];
  const { titles, more, now } = await open('', (row) => row.title?.includes('x') ?? false);
  await act(async () => {});
  await waitFor(() => expect(titles()).toBe('5 x 7 x 8 x'));
  await more();
  await waitFor(() => expect([titles(), now().more]).toEqual(['5 x 7 x 8 x', false]));
});

test('all of it, for a printed list', async () => {
  const { now, titles } = await open();
  let rows: Row[] | null = [];
  await act(async () => {
    rows = await now().loadAll();
  });
  expect(rows?.map(({ title }) => title)).toEqual(board);
  expect(titles()).toBe(board.join(' '));
  board.push('8', '9');
  // `restart` drops the later pages. `loadAll` therefore has to ask the broken server for page 2
  // and gives null instead of part of the list.
  await act(async () => void (await now().restart()));
  broken = true;
  await act(async () => {
    rows = await now().loadAll();
  });
  expect(rows).toBeNull();
});

// Seven rows make 4 pages, so turning to 9 ends on page 4. When three rows are left there are 2
// pages, and the number goes back from 4 to 2.
test('one page at a time stays within the count', async () => {
  total = (count) => count;
  const { result, rerender } = await renderHook(
    ({ category }: { category?: string }) => useNumberedPages(list(category) as never),
    { wrapper, initialProps: {} },
  );
  await act(async () => {});
  await waitFor(() => expect(result.current).toMatchObject({ number: 1, pages: 4, total: 7 }));
  await act(async () => result.current.turn(9));
  await waitFor(() => expect(result.current).toMatchObject({ number: 4, rows: [{ noticeId: '7' }] }));
  board = board.slice(0, 3);
  await act(async () => void (await result.current.refetch()));
  await waitFor(() => expect(result.current).toMatchObject({ number: 2, pages: 2, rows: [{ noticeId: '3' }] }));
  // With other filters the list begins at the first page, and also when the first filters come back.
  await rerender({ category: '1' });
  await rerender({});
  expect(result.current.number).toBe(1);
});

// Pages 1 and 2 are full, so each promises one more. Page 3 comes empty and promises none, which
// leaves the count at 3.
test('one page at a time, where no total tells: a full one may have another', async () => {
  board = ['1', '2', '3', '4'];
  const { result } = await renderHook(() => useNumberedPages(list() as never), { wrapper });
  await waitFor(() => expect(result.current).toMatchObject({ number: 1, pages: 2, total: undefined }));
  await act(async () => result.current.turn(2));
  await waitFor(() => expect(result.current).toMatchObject({ number: 2, pages: 3, rows: [{}, {}] }));
  await act(async () => result.current.turn(3));
  await waitFor(() => expect(result.current).toMatchObject({ number: 3, pages: 3, rows: [] }));
});
