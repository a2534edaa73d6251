import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { from } from 'rxjs';
import { CREATE_NOTICE, GET_ALL_SCHOOL_NOTICES } from '@/api/shared';
import { onDialog, titles } from '@/ui/testing';
import { DataPerson } from './ask';
import { line as phone } from './changes';
import { type Once, useSendOnce } from './sendOnce';

const keptTexts = async () => (await AsyncStorage.multiGet(await AsyncStorage.getAllKeys())).map(([, text]) => text);

/** What becomes of a notice on its way to the board, and of the look at it. */
type Line = 'good' | 'broken' | 'answer lost' | 'lost' | 'refused' | 'no list' | 'dead';
let line: Line;
let board: string[];
let sent: number;
const lost = new TypeError('Network request failed');
function answer({ operationName, variables }: ApolloLink.Operation) {
  if (line === 'dead') throw lost;
  if (operationName !== 'CreateNotice') {
    if (line === 'no list') return { data: null, errors: [{ message: 'Forbidden' }] };
    const row = { content: '', category: '', priority: '', createdAt: null };
    return { data: { notices: { data: board.map((title, at) => ({ ...row, title, noticeId: `${at}` })) } } };
  }
  sent++;
  if (line === 'refused') return { data: { createNotice: { success: false, message: 'No' } } };
  if (line !== 'lost') board.push(variables.input.title);
  // The school fails after it has stored the notice.
  if (line === 'broken') return { data: null, errors: [{ message: 'Internal server error' }] };
  if (line !== 'good') throw lost;
  return { data: { createNotice: { success: true, message: '' } } };
}
const client = new ApolloClient({
  link: new ApolloLink((operation) => from(Promise.resolve().then(() => answer(operation)))),
  cache: new InMemoryCache(),
  defaultOptions: { watchQuery: { errorPolicy: 'all' }, query: { errorPolicy: 'all' }, mutate: { errorPolicy: 'all' } },
});

const byTitle: Once<{ input: { title: string } }> = {
  async find({ input }, server) {
    const { notices } = await server(GET_ALL_SCHOOL_NOTICES, { page: 1, limit: 20 });
    return notices?.data?.filter((one) => one.title === input.title).map((one) => one.noticeId);
  },
};
let people = 0;
async function open(once = byTitle, person = `${people}`) {
  const { result, unmount } = await renderHook(
    () => useSendOnce(CREATE_NOTICE, { done: ['Sent'], refused: ['Not sent'], errors: 'refused' }, once),
    {
      wrapper: ({ children }: { children: ReactNode }) => (
        <ApolloProvider client={client}>
          <DataPerson value={person}>{children}</DataPerson>
        </ApolloProvider>
      ),
    },
  );
  const send = (title = 'Trip') => result.current[0]({ input: { title } as never });
  return { unmount, send, press: (title?: string) => act(async () => !!(await send(title))) };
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

test('while nobody knows, nothing goes out, also after a restart and never under another name', async () => {
  const once: typeof byTitle = {
    async find(variables, server) {
      if (sent && !online) throw lost;
      return byTitle.find?.(variables, server);
    },
  };
  let online = false;
  line = 'answer lost';
  const before = await open(once);
  expect([await before.press(), await before.press(), sent]).toEqual([false, false, 1]);
  await before.unmount();
  expect((await keptTexts()).join()).not.toContain('Trip');

  const [name] = JSON.parse((await keptTexts()).at(-1) ?? '')[0];
  // The memory of the phone is empty, its store is not.
  await jest.isolateModulesAsync(async () => {
    jest.doMock('@/platform/privateStore', () => ({ privateStore: AsyncStorage }));
    const { unansweredOf } = require('./unanswered');
    expect((await unansweredOf(`${people}`)).get(name)).toEqual([]);
    expect((await unansweredOf('somebody else')).get(name)).toBeUndefined();
  });
  [line, online] = ['good', true];
  expect([await (await open(once)).press(), sent, board.length]).toEqual([true, 1, 1]);
  expect([await (await open(once, 'somebody else')).press(), sent]).toEqual([true, 2]);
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
});

test.each<[string, Once<{ input: { title: string } }>, Line, told: string]>([
  ['the server shows no list', byTitle, 'no list', 'Not confirmed'],
  ['there is none', {}, 'answer lost', 'Not confirmed'],
  ['there is none after an error', {}, 'broken', 'Not sent'],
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

test('of two things that look alike at the server nobody can tell which one got lost', async () => {
  const { press } = await open({ ...byTitle, about: () => 'all', find: async () => board.map((_, at) => `${at}`) });
  line = 'lost';
  await press('To parents');
  line = 'good';
  await press('To students');
  yes = false;
  expect([await press('To parents'), titles().at(-1)]).toEqual([false, 'Send again?']);
});
