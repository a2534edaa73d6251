/*
 * Checks loading, sending and paging against a real Apollo client whose link takes its answers
 * from the variable `answer` instead of a network. A test sets `answer`, lets a component or hook
 * ask, and then looks at the screen, the alerts or the hook's result. The client and its cache are
 * shared by the tests, so the cache is emptied before each one. Steps that change state run inside
 * `act`, so that React has caught up before the next check.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Alert, Text, TextInput } from 'react-native';
import { from } from 'rxjs';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { DataOwner, Load, useSend } from './data';
import { usePagedList } from './paged';

type Answer = ApolloLink.Result | Error;
/**
 * Read anew at every request, so a test can change the outcome between two requests of the same
 * view.
 */
let answer: (operation: ApolloLink.Operation) => Answer | Promise<Answer>;
const client = new ApolloClient({
  link: new ApolloLink((operation) => {
    const result = Promise.resolve(answer(operation)).then((given) => {
      // An `Error` becomes a rejected request, as when the network fails. GraphQL errors are
      // passed on as an ordinary result instead, with `errors` in it.
      if (given instanceof Error) throw given;
      return given;
    });
    return from(result);
  }),
  cache: new InMemoryCache(),
  defaultOptions: { watchQuery: { errorPolicy: 'all' }, query: { errorPolicy: 'all' }, mutate: { errorPolicy: 'all' } },
});
const wrapper = ({ children }: { children: ReactNode }) => <ApolloProvider client={client}>{children}</ApolloProvider>;
/**
 * `explain` goes by the name `TypeError` and gives its own words about the connection, so this
 * message is not what people read.
 */
const lost = new TypeError('Network request failed');
const notice = (id: string | number) => ({
  __typename: 'Notice',
  noticeId: String(id),
  title: `Notice ${id}`,
  content: '',
  category: '',
  priority: '',
  createdAt: '',
});
const notices = (...ids: (string | number)[]) => ({
  data: { notices: { __typename: 'NoticeList', data: ids.map(notice) } },
});

// `clearStore` empties the cache without asking active queries again, unlike the `resetStore` that
// the tests use to set off a reload.
beforeEach(() => client.clearStore());

const Notices = () => (
  <Load query={GET_ALL_SCHOOL_NOTICES} variables={{ page: 1, limit: 20 }}>
    {({ notices }, { refetch }) => (
      <>
        {notices?.data?.map((one) => (
          <Text key={one?.noticeId}>{one?.title}</Text>
        ))}
        <TextInput aria-label="Draft" />
        <Text onPress={refetch}>Again</Text>
      </>
    )}
  </Load>
);

test('a failure offers to try again; later ones leave the rows and what was typed', async () => {
  answer = () => lost;
  await render(<Notices />, { wrapper });
  expect(await screen.findByText('No connection. Please check the internet and try again.')).toBeTruthy();
  answer = () => notices(1);
  await fireEvent.press(screen.getByRole('button', { name: 'Try Again' }));
  expect(await screen.findByText('Notice 1')).toBeTruthy();
  const draft = screen.getByLabelText('Draft');

  // Two ways to fail: no answer at all, and an answer with errors and no data. After both, the
  // rows held in `useQuestion` must still stand.
  for (const failure of [lost, { data: null, errors: [{ message: 'Broken' }] } as unknown as Answer]) {
    answer = () => failure;
    await fireEvent.press(screen.getByText('Again'));
    expect(screen.getByText('Notice 1')).toBeTruthy();
  }
  answer = () => notices(2);
  await act(() => client.resetStore());
  expect(await screen.findByText('Notice 2')).toBeTruthy();
  // `toBe` asks for the very same element: had `Load` shown its waiting view during the reset, the
  // field would have been mounted anew and its text lost.
  expect(screen.getByLabelText('Draft')).toBe(draft);
});

/**
 * `done` has no text of its own, so the server's message fills it. The other two texts stand in
 * when the server gives none.
 */
const words = {
  done: ['Sent'],
  refused: ['Not sent', 'Please look again.'],
  failed: ['Error', 'Please try again.'],
} satisfies Parameters<typeof useSend>[1];
const input = { title: 'Trip' } as never;

// Each row gives the case, the server's answer, the alert's title and text, and whether `send`
// gives back a root field. With errors beside data, `success: true` doesn't count: `change` sets
// `done` to false for any error, and the alert is "Error", "Broken".
test.each<[string, Answer, string[], boolean]>([
  [
    'the server took it',
    { data: { createNotice: { success: true, message: 'Notice sent' } } },
    ['Sent', 'Notice sent'],
    true,
  ],
  [
    'the server refused it',
    { data: { createNotice: { success: false, message: 'No title' } } },
    ['Not sent', 'No title'],
    false,
  ],
  [
    'refused without a word',
    { data: { createNotice: { success: false, message: null } } },
    ['Not sent', 'Please look again.'],
    false,
  ],
  ['an answer without the field', { data: { createNotice: null } }, ['Not sent', 'Please look again.'], false],
  [
    'errors beside data',
    { data: { createNotice: { success: true, message: '' } }, errors: [{ message: 'Broken' }] },
    ['Error', 'Broken'],
    false,
  ],
  ['no connection', lost, ['Error', 'No connection. Please check the internet and try again.'], false],
])('tells the outcome when %s', async (_, result, said, done) => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  // The spy outlives a case, so the calls of the one before must be wiped.
  alert.mockClear();
  answer = () => result;
  const { result: hook } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
  const outcomes: unknown[] = [];
  await act(async () => {
    const [send] = hook.current;
    // The second call comes while the first is running. `useAlone` doesn't begin it, so it gives
    // null and there is one alert, not two.
    outcomes.push(...(await Promise.all([send({ input }), send({ input })])));
  });
  expect(outcomes.map(Boolean)).toEqual([done, false]);
  expect(alert.mock.calls.map(([title, text]) => [title, text])).toEqual([said]);
  expect(hook.current[1]).toBe(false);
});

test('a change belongs to whose screen it comes from, and is over without a word when they have gone', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  alert.mockClear();
  const owners: unknown[] = [];
  answer = (operation) => {
    owners.push(operation.getContext().owner);
    // `isOver` looks at the name alone, so a plain error with this name stands for a request ended
    // by a sign-out.
    return Object.assign(new Error('Over'), { name: 'AbortError' });
  };
  const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), {
    wrapper: ({ children }: { children: ReactNode }) => <DataOwner value={7}>{wrapper({ children })}</DataOwner>,
  });
  await act(async () => expect(await result.current[0]({ input })).toBeNull());
  expect(owners).toEqual([7]);
  expect(alert).not.toHaveBeenCalled();
});

test('a list grows page by page, starts anew with another filter and drops what comes late', async () => {
  // The keys are limit and page: "2 1" is the first page with two rows to a page. A page that
  // isn't listed here fails as `lost`.
  const pages: Record<string, Answer | Promise<Answer>> = {
    '2 1': notices(1, 2),
    '2 2': notices(2, 3),
    '1 1': notices('b'),
  };
  answer = ({ variables }) => pages[`${variables.limit} ${variables.page}`] ?? lost;
  const { result, rerender } = await renderHook(
    ({ limit }: { limit: number }) =>
      usePagedList({
        query: GET_ALL_SCHOOL_NOTICES,
        filters: { limit },
        page: (page) => ({ page }),
        size: 2,
        read: (data) => ({ rows: data.notices?.data ?? [] }),
        id: (row) => row?.noticeId ?? '',
      }),
    { wrapper, initialProps: { limit: 2 } },
  );
  const ids = () => result.current.rows.map((row) => row?.noticeId);
  // Lets the answer for the first page arrive before the rows are read.
  await act(async () => {});
  expect(ids()).toEqual(['1', '2']);
  // Notice 2 is on both pages but must show once: 1, 2 and 2, 3 give 1, 2, 3.
  await act(() => Promise.all([result.current.loadMore(), result.current.loadMore()]));
  expect(ids()).toEqual(['1', '2', '3']);
  pages['2 1'] = notices(0, 1);
  await act(() => result.current.refetch());
  expect(ids()).toEqual(['0', '1', '2', '3']);
  // This asks for "2 3", which isn't listed. The failure must leave `more` true, so that the page
  // can be asked for again.
  await act(() => result.current.loadMore());
  expect(result.current).toMatchObject({ failed: true, more: true });
  // Another year: its first page doesn't stand over the later ones of the year before.
  pages['2 1'] = notices(5, 6);
  await act(() => client.resetStore());
  expect(ids()).toEqual(['5', '6']);
  pages['2 2'] = notices(7, 8);
  await act(() => result.current.loadMore());
  expect(ids()).toEqual(['5', '6', '7', '8']);
  expect(result.current.failed).toBe(false);

  let arrive = (_: Answer) => {};
  // Keeps page 3 open until `arrive` is called. The promise runs its function at once, so `arrive`
  // is set before the request goes out.
  pages['2 3'] = new Promise((done) => {
    arrive = done;
  });
  let late: Promise<void> | undefined;
  await act(async () => {
    // Stored rather than awaited, since it can't end before `arrive` is called further down.
    late = result.current.loadMore();
  });
  await rerender({ limit: 1 });
  await act(async () => {
    arrive(notices(9));
    // Waits until the late page has been dealt with; otherwise the check below could pass merely
    // because it came too early.
    await late;
  });
  expect(ids()).toEqual(['b']);
});
