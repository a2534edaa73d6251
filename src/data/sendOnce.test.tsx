import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { from } from 'rxjs';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { pause } from '@/platform/turns';
import { onDialog, said, titles } from '@/ui/testing';
import { DataPerson } from './ask';
import { line as phone } from './changes';
import { NO_ANSWER } from './send';
import { type Once, useSendOnce } from './sendOnce';
import { asKept } from './server';

/** What becomes of a notice on its way to the board, and of the look at it. */
type Line = 'good' | 'broken' | 'forbidden' | 'answer lost' | 'silent' | 'lost' | 'refused' | 'no list' | 'dead';
let line: Line;
let board: string[];
let sent: number;
const lost = new TypeError('Network request failed');
function answer({ operationName, variables }: ApolloLink.Operation) {
  // After a lost answer the look for it finds nobody, too.
  if (line === 'dead' || (line === 'silent' && sent)) throw lost;
  if (operationName !== 'CreateNotice') {
    if (line === 'no list') return { data: null, errors: [{ message: 'Forbidden' }] };
    const row = { content: '', category: '', priority: '', createdAt: null };
    return { data: { notices: { data: board.map((title, at) => ({ ...row, title, noticeId: `${at}` })) } } };
  }
  sent++;
  if (line === 'forbidden') return { data: null, errors: [{ message: 'Not for you' }] };
  if (line === 'refused') return { data: { createNotice: { success: false, message: 'No' } } };
  if (line !== 'lost') board.push(variables.input.title);
  // The school fails after it has stored the notice.
  if (line === 'broken') return { data: null, errors: [{ message: 'Internal server error' }] };
  if (line !== 'good') throw lost;
  return { data: { createNotice: { success: true, message: '' } } };
}
let held: Promise<unknown>;
const client = new ApolloClient({
  link: new ApolloLink((operation) =>
    from(Promise.resolve(operation.variables.input?.description === 'slow' && held).then(() => answer(operation))),
  ),
  cache: new InMemoryCache(),
  defaultOptions: { watchQuery: { errorPolicy: 'all' }, query: { errorPolicy: 'all' }, mutate: { errorPolicy: 'all' } },
});

type Notice = { input: { title: string; description?: string } };
const byTitle: Once<Notice> = {
  about: ({ input }) => input.title,
  async find({ input }, server) {
    const { notices } = await server(GET_ALL_SCHOOL_NOTICES, { page: 1, limit: 20 });
    return notices?.data?.filter((one) => asKept(one.title) === asKept(input.title)).map((one) => one.noticeId);
  },
};
let people = 0;
async function open(once = byTitle, person = `${people}`) {
  const { result } = await renderHook(
    () => useSendOnce(CREATE_NOTICE, { done: ['Sent'], refused: ['Not sent'], errors: 'refused' }, once),
    {
      wrapper: ({ children }: { children: ReactNode }) => (
        <ApolloProvider client={client}>
          <DataPerson value={person}>{children}</DataPerson>
        </ApolloProvider>
      ),
    },
  );
  const send = (title = 'Trip', description = '') => result.current[0]({ input: { title, description } as never });
  return { send, press: (...texts: string[]) => act(async () => !!(await send(...texts))) };
}

let yes: boolean;
beforeEach(() => {
  people++;
  [line, board, sent, yes] = ['good', [], 0, true];
  onDialog(({ choices, answer }) => answer(yes ? choices.length - 1 : 0));
});

test.each<[string, Line[], outcomes: boolean[], arrived: number, requests: number]>([
  ['an answer that gets lost is no failure', ['answer lost'], [true], 1, 1],
  ['what was stored is done, though the answer is an error', ['broken'], [true], 1, 1],
  ['what got lost itself goes out again', ['lost', 'good'], [false, true], 1, 2],
  ['what was refused goes out again', ['refused', 'good'], [false, true], 1, 2],
  ['without a line nothing goes out', ['dead', 'good'], [false, true], 1, 1],
  ['what is wanted twice arrives twice', ['good', 'good'], [true, true], 2, 2],
  ['a second one is not taken for the first', ['good', 'lost', 'good'], [true, false, true], 2, 3],
])('%s', async (_, lines, outcomes, arrived, requests) => {
  const { press } = await open();
  const got: boolean[] = [];
  for (const next of lines) {
    line = next;
    got.push(await press());
  }
  expect([got, board.length, sent]).toEqual([outcomes, arrived, requests]);
});

test('what the phone had not seen yet is not taken for the message', async () => {
  const notices = { query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 } };
  await client.query({ ...notices, fetchPolicy: 'network-only' });
  board.push('Picnic');
  // A screen that leaves the cache alone says nothing of what lies there.
  const screen = client.watchQuery({ ...notices, fetchPolicy: 'no-cache' }).subscribe(() => {});
  const { press } = await open();
  line = 'lost';
  expect(await press('Picnic')).toBe(false);
  line = 'good';
  expect([await press('Picnic'), board.length]).toEqual([true, 2]);
  screen.unsubscribe();
});

test('while nobody knows, nothing goes out', async () => {
  const { press } = await open();
  line = 'silent';
  expect([await press(), await press(), sent, said]).toEqual([
    false,
    false,
    1,
    Array(2).fill(`Not confirmed: ${NO_ANSWER}`),
  ]);
  line = 'good';
  expect([await press(), sent, board.length]).toEqual([true, 1, 1]);
});

const HOUR = 3_600_000;
test.each<[string, texts: string[], later: number, sameForm: boolean, asked: string | undefined]>([
  ['the same words, with a blank behind them', ['Trip '], 0, true, undefined],
  [
    'the same form, corrected',
    ['Trip', 'On Monday'],
    0,
    true,
    'One like it has arrived before, but it may differ from this one.',
  ],
  ['the same form, the day after', ['Trip'], 24 * HOUR, true, 'The same before has arrived.'],
  ['another form, another tab or a reload', ['Trip'], 0, false, 'The same before has arrived.'],
])('what has arrived counts as sent only for who sends it again: %s', async (_, texts, later, sameForm, asked) => {
  const now = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(now);
  const first = await open();
  line = 'silent';
  expect(await first.press()).toBe(false);
  line = 'good';
  // What goes out otherwise in the meantime makes nobody forget it.
  await (await open()).press('Picnic');

  clock.mockReturnValue(now + later);
  const { press } = sameForm ? first : await open();
  yes = false;
  expect([await press(...texts), board]).toEqual([!asked, ['Trip', 'Picnic']]);
  expect(said.at(-1)).toContain(asked ?? 'Sent');
  yes = true;
  if (asked) expect([await press(...texts), board]).toEqual([true, ['Trip', 'Picnic', 'Trip']]);
  clock.mockRestore();
});

test('what a colleague has sent meanwhile, with other values, is not taken for the message', async () => {
  // It doesn't arrive, and the colleague's does.
  const { press } = await open({ ...byTitle, find: async () => (sent ? [['1', false]] : []) });
  line = 'lost';
  expect(await press()).toBe(false);
  yes = false;
  expect(await press()).toBe(false);
  expect(said).toEqual([
    expect.stringMatching(/^Not sent/),
    expect.stringMatching(/^Send again\?: One like it has arrived before, but it may differ from this one\./),
  ]);
  expect(sent).toBe(1);
});

test('nobody is asked about what was lost long ago, by somebody else, or written to the phone in words', async () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  line = 'answer lost';
  await (await open({})).press('The secret of Room 12');
  expect(JSON.stringify(await AsyncStorage.multiGet(await AsyncStorage.getAllKeys()))).not.toContain('Room');
  line = 'good';
  expect(await (await open({}, 'somebody else')).press('The secret of Room 12')).toBe(true);
  clock.mockReturnValue(Date.now() + 31 * 24 * HOUR);
  expect(await (await open({})).press('The secret of Room 12')).toBe(true);
  clock.mockRestore();
  expect([board.length, titles()]).toEqual([3, ['Not confirmed', 'Sent', 'Sent']]);
});

test('the same thing from another screen waits for the first one, and another thing does not', async () => {
  const [one, other] = [await open(), await open()];
  let outcomes: unknown[] = [];
  await act(async () => {
    outcomes = await Promise.all([one.send(), one.send(), other.send()]);
  });
  expect([outcomes.map(Boolean), sent, titles()]).toEqual([[true, false, true], 1, ['Sent']]);
  await act(async () => {
    await Promise.all([one.send(), other.send('Picnic')]);
  });
  expect(board.sort()).toEqual(['Picnic', 'Trip', 'Trip']);

  // The same title with other words comes after it: of both at once nobody could tell which has arrived.
  let release = () => {};
  held = new Promise<void>((done) => {
    release = done;
  });
  await act(async () => {
    const both = [one.send('Tour', 'slow'), pause(20).then(() => other.send('Tour', 'To students'))];
    await pause(50);
    expect(board).not.toContain('Tour');
    release();
    await Promise.all(both);
  });
  expect([board.slice(3), titles()]).toEqual([['Tour', 'Tour'], Array(5).fill('Sent')]);
});

test.each<[string, Once<Notice>, Line, told: string]>([
  ['the server shows no list', byTitle, 'no list', 'Not confirmed'],
  ['there is none', {}, 'answer lost', 'Not confirmed'],
  ['there is none after an error', {}, 'broken', 'Not confirmed'],
])('where nobody can look, since %s, the person is asked', async (_, once, first, told) => {
  const { press } = await open(once);
  line = first;
  await press();
  yes = false;
  expect([await press(), sent]).toEqual([false, 1]);
  yes = true;
  line = 'good';
  expect([await press(), sent, titles()]).toEqual([true, 2, [told, 'Send again?', 'Send again?', 'Sent']]);
});

test.each([
  ['what a phone without any line has kept is not asked about later', true, ['Not sent', 'Sent']],
  ['what may have gone out by a line that was just back is', false, ['Not confirmed', 'Send again?', 'Sent']],
])('%s', async (_, staysCut, told) => {
  const { press } = await open({});
  [line, phone.isCut] = ['lost', true];
  const pressed = press();
  phone.isCut = staysCut;
  await pressed;
  [line, phone.isCut] = ['good', false];
  expect([await press(), sent, titles()]).toEqual([true, 2, told]);
});

test('a no in words of the server is a no: the same goes out again without a question', async () => {
  const { press } = await open({});
  line = 'forbidden';
  expect(await press()).toBe(false);
  line = 'good';
  expect([await press(), titles()]).toEqual([true, ['Not sent', 'Sent']]);
});

test('what is made of things that it changes goes out over nothing else, and is found by the change', async () => {
  let owed = ['rent 500'];
  let seen = owed;
  const pay: Once<Notice> = {
    verb: 'Pay',
    what: ({ input }) => `Asha, ${input.title}`,
    find: async () => owed,
    over: { seen: () => seen, changed: ['Charges have changed'], after: () => ['rent 300'] },
  };
  const { press } = await open(pay);
  owed = ['rent 400'];
  expect([await press('200'), sent, titles()]).toEqual([false, 0, ['Charges have changed']]);
  owed = ['rent 500'];
  line = 'answer lost';
  expect([await press('200'), sent]).toEqual([false, 1]);
  // Whoever presses again may see by now what the first one has left.
  owed = seen = ['rent 300'];
  expect([await press('200'), sent, titles().at(-1)]).toEqual([true, 1, 'Sent']);

  // Something else has changed them too: then nobody can tell.
  owed = seen = ['rent 500'];
  await press('200');
  owed = ['rent 100'];
  yes = false;
  expect([await press('200'), sent]).toEqual([false, 2]);
  expect(said.at(-1)).toMatch(/^Pay again\?: It may have been saved all the same\.\nAsha, 200\nSent on \d+ \w+/);
});
