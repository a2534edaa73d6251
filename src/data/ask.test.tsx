/*
 * Checks how questions and changes behave on one Apollo client whose requests are all answered by
 * the function in `answer`. A test sets `answer`, renders a component or hook inside `wrapper`,
 * and replaces `answer` when the server should behave differently. Where timing matters, `answer`
 * returns promises that the test keeps open and settles in an order of its own. The client,
 * `answer`, `said` and `line` are shared by the tests, so the cache is cleared before each one,
 * and a test that checks messages calls `onDialog` before it sends.
 */
import type { ApolloLink } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { parse } from 'graphql';
import type { ReactNode } from 'react';
import { Text, TextInput } from 'react-native';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { clientOf, press, settled } from '@/common/testing';
import { NavigationContext } from '@/platform/router';
import { onDialog, said } from '@/ui/testing';
import { useAlone } from '@/ui/useAlone';
import { DataOwner, DataYears, explain, Load, useAsk } from './ask';
import { LOOK, renewed } from './changes';
import { line } from './line';
import { CHANGED, NO_ANSWER, type Outcome, useSend } from './send';
import { nextSignIn } from './signIn';

type Answer = ApolloLink.Result | Error;
let answer: (operation: ApolloLink.Operation) => Answer | Promise<Answer>;
/**
 * The client looks up `answer` at each request, so a new function counts from the next request on.
 * A returned `Error` is thrown, which Apollo sees as a failed request; a result with `errors` is
 * an answer of the server that reports a failure.
 */
const client = clientOf(async (operation) => {
  const given = await answer(operation);
  if (given instanceof Error) throw given;
  return given;
});
const wrapper = ({ children }: { children: ReactNode }) => <ApolloProvider client={client}>{children}</ApolloProvider>;
/**
 * `explain` goes by the name `TypeError`, so this error becomes the "No connection" text.
 */
const lost = new TypeError('Network request failed');
/**
 * The id may also be a word: `notice('old')` has the title "Notice old", so a test can tell from
 * the title which answer is on the screen.
 */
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

// All tests use the same client and mostly the same query and variables, so rows that one test has
// loaded would otherwise show at once in the next.
beforeEach(() => client.clearStore());

/**
 * The text field has no value from outside. Typed text would be lost if `Load` replaced its
 * children by a spinner or a failure and mounted them again later.
 */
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

test('a failed question offers "Try Again", and a failed reload leaves the rows and what was typed', async () => {
  answer = () => lost;
  await render(<Notices />, { wrapper });
  expect(await screen.findByText('No connection. Please check the internet and try again.')).toBeTruthy();
  answer = () => notices(1);
  await press('Try Again');
  expect(await screen.findByText('Notice 1')).toBeTruthy();
  const draft = screen.getByLabelText('Draft');

  // The first failure is a request without any answer, the second an answer with errors and null
  // data. `useQuestion` has to fall back on the data it holds in both cases.
  for (const failure of [lost, { data: null, errors: [{ message: 'Broken' }] } as unknown as Answer]) {
    answer = () => failure;
    await fireEvent.press(screen.getByText('Again'));
    expect(screen.getByText('Notice 1')).toBeTruthy();
  }
  answer = () => notices(2);
  await act(() => client.resetStore());
  expect(await screen.findByText('Notice 2')).toBeTruthy();
  // `toBe` compares the element itself and not its content. A field that was unmounted while the
  // cache was empty and then built again would fail here.
  expect(screen.getByLabelText('Draft')).toBe(draft);
});

test('after a change of year the old answer is gone at once, and not only when the new one comes', async () => {
  answer = () => notices(1);
  const Year = ({ changes }: { changes: number }) => (
    <DataYears value={String(changes)}>
      <Notices />
    </DataYears>
  );
  const { rerender } = await render(<Year changes={0} />, { wrapper });
  await screen.findByText('Notice 1');
  // Does nothing until the next request comes, which puts its own resolver here. The test can then
  // check the screen while that request is still open.
  let arrive = (_: Answer) => {};
  answer = () =>
    new Promise((done) => {
      arrive = done;
    });
  // The new year makes `held` belong to another question, while Apollo still gives the old data
  // object. That must count as loading: the row has to go, but "Try Again" must not appear,
  // because nothing has failed.
  await rerender(<Year changes={1} />);
  expect(screen.queryByText('Notice 1')).toBeNull();
  expect(screen.queryByText('Try Again')).toBeNull();
  // The promise of `resetStore` waits for the repeated request, which stays open until `arrive` is
  // called. Waiting for it here would hang the test.
  await act(async () => void client.resetStore());
  expect(screen.queryByText('Notice 1')).toBeNull();
  await act(async () => arrive(notices(1)));
  expect(await screen.findByText('Notice 1')).toBeTruthy();
});

test('a request that is cut off when the cache is emptied has not failed: it is sent again', async () => {
  answer = () => notices(1);
  const { result } = await renderHook(
    () => useAsk({ query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 } }),
    { wrapper },
  );
  await waitFor(() => expect(result.current.loading).toBe(false));
  answer = () => new Promise(() => {});
  // Emptying the cache rejects this open reload with Apollo's own error. The `catch` is attached
  // before that happens, and `explain` must give its fallback text, since Apollo's message is not
  // meant for the person at the screen.
  const again = result.current.refetch().catch((error) => explain(error));
  await act(() => client.clearStore());
  // `clearStore` doesn't send the request again by itself. Until somebody does, the hook keeps the
  // old rows, hides the error and reports `loading`, so no screen shows a failure in between.
  expect(result.current).toMatchObject({ data: notices(1).data, error: undefined, loading: true });
  expect(await again).toBe('Something went wrong. Please try again.');
  answer = () => notices(2);
  await act(() => client.refetchObservableQueries());
  expect(result.current).toMatchObject({ data: notices(2).data, error: undefined, loading: false });
});

test('a null that one question has left in the cache never reaches another one, unless that says `orNull`', async () => {
  const question = { query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 } };
  client.writeQuery({ ...question, data: { notices: null } });
  answer = () => lost;
  // Collects the data of each render, so a null that shows for only one render is noticed too. A
  // set compares objects by identity: two equal copies of the same answer would count as two
  // entries and fail the last check.
  const seen = new Set<unknown>();
  const { result } = await renderHook(
    () => {
      const [strict, lenient] = [useAsk(question), useAsk({ ...question, orNull: true })];
      seen.add(strict.data);
      return { strict, lenient };
    },
    { wrapper },
  );
  // Both hooks find the same null in the cache and both requests are lost. The strict one has no
  // usable answer and fails, while for the lenient one the null is an answer that remains valid.
  await waitFor(() => expect(result.current.strict.failed).toBe(true));
  expect(result.current.lenient).toMatchObject({ data: { notices: null }, failed: false });
  answer = () => notices(1);
  await act(() => result.current.strict.refetch());
  await waitFor(() => expect(result.current.strict).toMatchObject({ data: notices(1).data, failed: false }));
  expect([...seen]).toEqual([undefined, notices(1).data]);
});

test.each([
  ['network-only', 'before'],
  ['network-only', 'after'],
  ['cache-and-network', 'before'],
  ['cache-and-network', 'after'],
] as const)(
  'a `whole` question (%s) takes no half answer of an equal one that was asked %s it',
  async (fetchPolicy, order) => {
    const question = { query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 }, fetchPolicy };
    const half = { ...notices(1), errors: [{ message: 'Timeout' }] } as unknown as Answer;
    // Holds the resolver of each request that was really sent. A length of 1 shows that the two
    // hooks share a request.
    const come: ((_: Answer) => void)[] = [];
    answer = () => new Promise((done) => void come.push(done));
    // The order names the place of the other question: "before" means that the easy one was asked
    // first, so the strict one is last. Hooks run from top to bottom, so index 0 in `asked` is the
    // one that asks first.
    const isLast = order === 'before';
    const { result } = await renderHook(
      () => {
        const asked = [useAsk({ ...question, whole: !isLast }), useAsk({ ...question, whole: isLast })] as const;
        return { strict: asked[isLast ? 1 : 0], easy: asked[isLast ? 0 : 1] };
      },
      { wrapper },
    );
    // Both share one request, so the other question fails too if it was asked after the `whole` one.
    expect(come).toHaveLength(1);
    for (const one of come) await act(async () => one(half));
    expect(result.current.easy).toMatchObject({ data: isLast ? notices(1).data : undefined, loading: false });
    // The strict question must refuse the rows whoever started the shared request, and must give
    // the error of the half answer as the reason.
    expect(result.current.strict).toMatchObject({ data: undefined, error: { message: 'Timeout' }, failed: true });

    answer = () => notices(1, 2);
    await act(() => result.current.strict.refetch());
    expect(result.current.strict).toMatchObject({ data: notices(1, 2).data, error: undefined });
  },
);

/**
 * Each entry is a title with an optional text behind it. The text is used when the server gives no
 * words of its own: a refusal with a null message is told as "Not sent: Please look again."
 */
const words = {
  done: ['Sent'],
  refused: ['Not sent', 'Please look again.'],
  failed: ['Error', 'Please try again.'],
} satisfies Parameters<typeof useSend>[1];
const input = { title: 'Trip' } as never;

// The columns are the case, the server's answer, the title and text of the message, and whether
// `send` gives a truthy result. A success counts even with errors beside it, while a lost request
// is neither a yes nor a no and gets its own title.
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
    'the server took it, though something beside it has failed',
    { data: { createNotice: { success: true, message: 'Notice sent' } }, errors: [{ message: 'Broken' }] },
    ['Sent', 'Notice sent'],
    true,
  ],
  ['no answer came', lost, ['Not confirmed', NO_ANSWER], false],
])('tells the outcome when %s', async (_, result, outcome, done) => {
  onDialog();
  answer = () => result;
  const { result: hook } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
  const outcomes: unknown[] = [];
  await act(async () => {
    const [send] = hook.current;
    // Both calls use the same `send` before the hook can render again, like a quick double press.
    // The second must give nothing and show no message, so `said` holds one entry and not two.
    outcomes.push(...(await Promise.all([send({ input }), send({ input })])));
  });
  expect(outcomes.map(Boolean)).toEqual([done, false]);
  expect(said).toEqual([outcome.join(': ')]);
  expect(hook.current[1]).toBe(false);
});

const refusal = { data: { createNotice: { success: false, message: 'No title' } } };
// The third column is merged into the words of the screen, and the last is the number of calls of
// `onRefused`. `errors: 'refused'` turns an answer with errors into a no, but not a lost request,
// because the server may have made that change.
test.each<[string, Answer, Partial<Outcome>, number]>([
  ['an answer that says no', refusal, {}, 1],
  ['errors that count as a no', { errors: [{ message: 'Closed' }] }, { errors: 'refused' }, 1],
  ['errors that count as no answer', { errors: [{ message: 'Broken' }] }, {}, 0],
  ['a lost answer', lost, { errors: 'refused' }, 0],
  ['neither yes nor no', { data: { createNotice: { success: null, message: '' } } }, {}, 0],
  ['a success', { data: { createNotice: { success: true, message: '' } } }, {}, 0],
])('`onRefused` runs only after a refusal: %s', async (_, result, more, times) => {
  answer = () => result;
  const onRefused = jest.fn();
  const { result: hook } = await renderHook(() => useSend(CREATE_NOTICE, { ...words, ...more, onRefused }), {
    wrapper,
  });
  await act(async () => void (await hook.current[0]({ input })));
  expect(onRefused).toHaveBeenCalledTimes(times);
});

/**
 * Both answers have data and an error. `halfRecord` also lacks `success`, yet the returned record
 * is enough to count as a yes.
 */
const halfYes = { data: { createNotice: { success: true, message: 'Notice sent' } }, errors: [{ message: 'Broken' }] };
const halfRecord = { ...halfYes, data: { createNotice: { message: 'Notice sent' } } };
// `isThere` is what the look for the change would find, and `looks` is how often it may be made. A
// lost answer with `isThere` true is told as "Sent", without a text from the server. After a clear
// no, `isThere` is true as well but must have no effect, so `looks` is 0.
test.each<[string, Answer, isThere: boolean, told: string, looks: number]>([
  ['a lost answer', lost, true, 'Sent', 1],
  ['a lost change', lost, false, 'Error: No connection. Please check the internet and try again.', 1],
  ['neither yes nor no', { data: { createNotice: null } }, true, 'Sent', 1],
  ['an error that may have come after the change', { errors: [{ message: 'Internal server error' }] }, true, 'Sent', 1],
  ['a no', refusal, true, 'Not sent: No title', 0],
  ['an error in the words of the school', { errors: [{ message: 'Not for you' }] }, true, 'Error: Not for you', 0],
  ['a yes with an error beside it', halfYes, false, 'Sent: Notice sent', 0],
  ['a new record with an error beside it', halfRecord, false, 'Sent: Notice sent', 0],
])(
  'only an answer that leaves it open makes the app look for the change: %s',
  async (_, given, isThere, told, looks) => {
    onDialog();
    answer = () => given;
    const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
    const arrived = jest.fn(async () => isThere);
    await act(async () => void (await result.current[0]({ input }, { arrived })));
    expect([said, arrived.mock.calls.length]).toEqual([[told], looks]);
  },
);

test.each<[string, Answer]>([
  ['an answer', { data: { createNotice: { success: true, message: 'Notice sent' } } }],
  ['a refusal', refusal],
  ['a lost line', lost],
])('the next person is not told the outcome: %s', async (_, given) => {
  onDialog();
  // The sign-in changes after the request has gone out and before its outcome is known. Even a
  // success must then give null and no message.
  answer = () => {
    nextSignIn();
    return given;
  };
  const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
  await act(async () => expect(await result.current[0]({ input })).toBeNull());
  expect(said).toEqual([]);
});

// Here `unchanged` is asked before anything is sent. Only a clear `false` or a lost connection
// stops the change; an answer without the thing, or a refusal to show it, lets it go out.
test.each<[string, () => Promise<unknown>, told: string]>([
  ['is as it was', async () => true, 'Sent: Notice sent'],
  ['was changed by somebody else', async () => false, `Not sent: ${CHANGED}`],
  ['is not in the answer', async () => undefined, 'Sent: Notice sent'],
  ['is not shown to this person', async () => Promise.reject(new Error('Forbidden')), 'Sent: Notice sent'],
  [
    'can not be looked at',
    async () => Promise.reject(lost),
    'Error: No connection. Please check the internet and try again.',
  ],
])('a press on something that %s', async (_, unchanged, told) => {
  onDialog();
  const send = jest.fn(() => ({ data: { createNotice: { success: true, message: 'Notice sent' } } }));
  answer = send;
  const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
  await act(async () => void (await result.current[0]({ input }, { unchanged })));
  // The expected number of requests follows from the message: "Sent: Notice sent" needs 1, while
  // "Not sent: …" and "Error: …" don't start with "Sent" and need 0.
  expect([said, send.mock.calls.length]).toEqual([[told], told.startsWith('Sent') ? 1 : 0]);
});

test('if a look for a change fails or never ends, the app says that nobody knows, and the button works again', async () => {
  jest.useFakeTimers();
  // The first look fails, the second ends the sign-in while it runs, and each later one never
  // settles. That last case can only end through a time limit in the sending itself.
  const arrived = jest
    .fn(() => new Promise(() => {}))
    .mockRejectedValueOnce(lost)
    .mockImplementationOnce(async () => nextSignIn());
  const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
  answer = () => lost;
  onDialog();
  for (const looks of [1, 2, 3]) {
    const sent = result.current[0]({ input }, { arrived });
    // Fake time moves 15 seconds in each round, which must be enough for `send` to give up.
    // Without that the third `await sent` would never return.
    await act(() => jest.advanceTimersByTimeAsync(15_000));
    expect([await sent, result.current[1], arrived.mock.calls.length]).toEqual([null, false, looks]);
  }
  jest.useRealTimers();
  // The sign-in ended during the second of the three tries, so it showed no message.
  expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`, `Not confirmed: ${NO_ANSWER}`]);
});

test('without a connection a change has not gone out, and the app does not look for it', async () => {
  onDialog();
  line.isCut = true;
  // Would report the change as found, so a look that was made by mistake would show up both in the
  // calls and as a "Sent" message.
  const arrived = jest.fn(async () => true);
  const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), { wrapper });
  answer = () => lost;
  await act(async () => expect(await result.current[0]({ input }, { arrived })).toBeNull());
  // `line` is shared by the whole module, so the flag is put back for the tests that follow.
  line.isCut = false;
  expect([said, arrived.mock.calls]).toEqual([['Error: No connection. Please check the internet and try again.'], []]);
});

test('a piece of work that throws does not stay busy', async () => {
  const { result } = await renderHook(useAlone);
  const fail = async () => Promise.reject(new Error('broken'));
  // The error must still reach the caller. The busy flag has to be released all the same, or the
  // next piece of work below could not run.
  await act(() => expect(result.current[0](fail)).rejects.toThrow('broken'));
  expect(result.current[1]).toBe(false);
  await act(async () => expect(await result.current[0](async () => 'done')).toBe('done'));
});

/**
 * This answer has an `error` text next to `message`, which `CREATE_NOTICE` is not shown to have in
 * these tests. The cast lets `useSend` take it with the same input.
 */
const PRINT = parse('mutation Print { print { success message error } }') as typeof CREATE_NOTICE;

test('tells the outcome in the form that the screen has chosen', async () => {
  const say = async (result: Answer, outcome: Outcome, mutation = CREATE_NOTICE) => {
    onDialog();
    answer = () => result;
    const { result: hook } = await renderHook(() => useSend(mutation, outcome), { wrapper });
    await act(async () => void (await hook.current[0]({ input })));
    return [...said];
  };
  const sent = { data: { createNotice: { success: true, message: 'ok 200' } } };
  // With "always" the screen's own text wins over the server's "ok 200". With `as: 'title'` the
  // server's words replace the title and stand alone.
  expect(await say(sent, { ...words, done: ['Success', 'Sent to all!', 'always'] })).toEqual(['Success: Sent to all!']);
  expect(await say(refusal, { refused: ['Request completed.'], as: 'title' })).toEqual(['No title']);
  const silent = { data: { print: { success: false, message: null, error: 'Too late' } } };
  // `message` comes first and `error` fills in when it is null. `reason: 'error'` turns that
  // preference round when both are there.
  expect(await say(silent, words, PRINT)).toEqual(['Not sent: Too late']);
  const both = { data: { print: { success: false, message: 'Not printed', error: 'No paper' } } };
  expect(await say(both, words, PRINT)).toEqual(['Not sent: Not printed']);
  expect(await say(both, { ...words, reason: 'error' }, PRINT)).toEqual(['Not sent: No paper']);
});

test('after a change the screen in front asks again, the one below when it comes back', async () => {
  // Notes the `limit` of each question, which tells the screens apart: 1 is the tab below and 2 is
  // the screen in front. The change itself is answered before the `push` and never appears here.
  const asked: number[] = [];
  answer = ({ operationName, variables }) => {
    if (operationName === 'CreateNotice') return { data: { createNotice: { success: true, message: '' } } };
    asked.push(variables.limit);
    return notices(1);
  };
  const screenOf = (limit: number, type: 'tab' | 'stack') => {
    const listeners: (() => void)[] = [];
    // Has the parts of a navigation object that matter here. `isFocused` reads the field at each
    // call, so the test can move a screen to the back or the front without rendering it again.
    const place = {
      focused: true,
      isFocused: () => place.focused,
      getState: () => ({ type }),
      addListener: (_: string, tell: () => void) => {
        listeners.push(tell);
        return () => {};
      },
    };
    const View = () => {
      useAsk({ query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit } });
      return null;
    };
    return {
      place,
      // The screen counts as focused before its listeners run, so one that asks `isFocused` gets
      // the new state.
      comeBack: () => {
        place.focused = true;
        for (const tell of listeners) tell();
      },
      view: (
        <NavigationContext value={place as never}>
          <View />
        </NavigationContext>
      ),
    };
  };
  const [below, front] = [screenOf(1, 'tab'), screenOf(2, 'stack')];
  below.place.focused = false;
  const { result } = await renderHook(() => useSend(CREATE_NOTICE), {
    wrapper: ({ children }: { children: ReactNode }) =>
      wrapper({
        children: (
          <>
            {below.view}
            {front.view}
            {children}
          </>
        ),
      }),
  });
  await settled();
  expect(asked).toEqual([1, 2]);
  // Only the screen in front asks at once, which adds a 2. The tab below is merely out of date
  // now, and its 1 follows at the first `comeBack`; the second one adds nothing, since the answer
  // is new by then.
  await act(async () => void (await result.current[0]({ input })));
  await waitFor(() => expect(asked).toEqual([1, 2, 2]));
  for (const _ of [1, 2]) await act(async () => below.comeBack());
  await waitFor(() => expect(asked).toEqual([1, 2, 2, 1]));
  await settled();

  // A question that got no answer is asked again when its screen comes to the front.
  const good = answer;
  // While `answer` gives `lost`, nothing is noted in `asked`, so the failed round leaves no trace
  // in the list. Afterwards each screen asks once when it comes back, which adds 1 and 2.
  answer = () => lost;
  await act(() => client.refetchObservableQueries());
  answer = good;
  for (const one of [below, below, front]) await act(async () => one.comeBack());
  await waitFor(() => expect(asked).toEqual([1, 2, 2, 1, 1, 2]));
  await settled();

  // A tab stays open all day, so it asks again when its answer is older than half a minute.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 31_000);
  // The clock stands still 31 seconds ahead. The stack screen keeps its old answer, the tab asks
  // once, and its second return finds an answer that is 0 seconds old. So only a single 1 is
  // added.
  for (const one of [front, below, below]) await act(async () => one.comeBack());
  await waitFor(() => expect(asked).toEqual([1, 2, 2, 1, 1, 2, 1]));
  clock.mockRestore();
});

test.each([
  ['before', [0, 1]],
  ['after', [1, 0]],
])('an answer from before a change is never seen, though it arrives %s the one from after it', async (_, order) => {
  const asked: ((answer: Answer) => void)[] = [];
  answer = ({ operationName }) =>
    operationName === 'CreateNotice'
      ? { data: { createNotice: { success: true, message: '' } } }
      : new Promise((arrive) => asked.push(arrive));
  const question = { query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 } };
  // With a saved answer in the cache, the hook has rows at once while its first request is still
  // open.
  client.writeQuery({ ...question, data: notices('saved').data as never });
  const { result } = await renderHook(() => [useAsk(question), useSend(CREATE_NOTICE)] as const, { wrapper });
  // Reads the title from the hook and from the cache, since a late old answer could spoil either
  // of them.
  const titles = () =>
    [result.current[0].data, client.readQuery(question)].map((data) => data?.notices?.data?.[0]?.title);
  await act(async () => {});
  await act(async () => void (await result.current[1][0]({ input })));
  expect(asked.length).toBe(2);
  // Request 0 was sent before the change and gets "old"; request 1 was sent after it and gets
  // "new". The order `[1, 0]` delivers the old answer last, where it would win if the latest
  // arrival counted.
  for (const number of order) await act(async () => asked[number]?.(notices(['old', 'new'][number] ?? '')));
  await settled();
  expect(titles()).toEqual(['Notice new', 'Notice new']);
  expect([asked.length, result.current[0].loading]).toEqual([2, false]);
});

test('`renewed` waits until the list was loaded after the last change, has failed, or has taken too long', async () => {
  const asked: ((answer: Answer) => void)[] = [];
  answer = ({ operationName }) =>
    operationName === 'CreateNotice'
      ? { data: { createNotice: { success: true, message: '' } } }
      : new Promise((arrive) => asked.push(arrive));
  // Index 0 is the list, and 1 and 2 are separate senders, so the second change doesn't depend on
  // the first sender being free.
  const { result } = await renderHook(
    () =>
      [
        useAsk({ query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 } }),
        useSend(CREATE_NOTICE),
        useSend(CREATE_NOTICE),
      ] as const,
    { wrapper },
  );
  // Answers the newest request. Older ones stay open unless a test picks them by their place in
  // `asked`.
  const arrive = async (given: Answer) => {
    await act(async () => asked.at(-1)?.(given));
    await settled();
  };
  await arrive(notices(0));
  const seen: unknown[] = [];
  /** Sends a change of one row, and notes which title the list shows when `renewed` has ended. */
  const press = (row: 1 | 2) =>
    act(async () => {
      expect(await result.current[row][0]({ input })).toBeTruthy();
      // Not awaited, because `renewed` ends only after a reload that the test answers later.
      // Waiting here would block `press`.
      void renewed().then(() => seen.push(result.current[0].data?.notices?.data?.[0]?.title));
    });

  await press(1);
  expect(seen).toEqual([]);
  await arrive(notices(1));
  expect(seen).toEqual(['Notice 1']);

  await press(1);
  await press(2);
  // Of the two reloads, this is the one sent after the first change but before the second. Its
  // rows may lack the second change, so neither `renewed` may end yet; the answer to the last
  // request then ends both, which gives "Notice 2" twice.
  await act(async () => asked.at(-2)?.(notices('old')));
  await settled();
  expect(seen).toEqual(['Notice 1']);
  await arrive(notices(2));
  expect(seen).toEqual(['Notice 1', 'Notice 2', 'Notice 2']);

  await press(1);
  await arrive(lost);
  // A failed reload ends the wait too, which makes four entries. `splice(0)` returns them and
  // empties `seen`, so the next part counts from zero.
  expect(seen.splice(0)).toHaveLength(4);

  jest.useFakeTimers();
  await press(1);
  // The reload is never answered, so only the limit can end the wait: nothing after `LOOK - 1`
  // milliseconds, and one entry a millisecond later.
  await act(() => jest.advanceTimersByTimeAsync(LOOK - 1));
  expect(seen).toHaveLength(0);
  await act(() => jest.advanceTimersByTimeAsync(1));
  jest.useRealTimers();
  expect(seen).toHaveLength(1);
});

test('a change is sent for the owner of its screen, and says nothing once that person has signed out', async () => {
  onDialog();
  const owners: unknown[] = [];
  // Notes the owner that the request carries in its context, then fails it with an `AbortError`.
  // Unlike `lost`, which leads to "Not confirmed", an error of this name must end without a
  // message.
  answer = (operation) => {
    owners.push(operation.getContext().owner);
    return Object.assign(new Error('Over'), { name: 'AbortError' });
  };
  const { result } = await renderHook(() => useSend(CREATE_NOTICE, words), {
    wrapper: ({ children }: { children: ReactNode }) => <DataOwner value={7}>{wrapper({ children })}</DataOwner>,
  });
  await act(async () => expect(await result.current[0]({ input })).toBeNull());
  expect(owners).toEqual([7]);
  expect(said).toEqual([]);
});
