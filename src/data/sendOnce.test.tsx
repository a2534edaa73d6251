/*
 * Presses "Send" through `useSendOnce` against a pretend school and checks that no notice is
 * created twice unasked or told wrongly. `open` renders the hook for one person. Its requests go
 * through the Apollo link to `answerOf`, which reads `line` and `order` and writes to `board` and
 * `sent`. Tests set `line` before a press, then compare the school's side (`board`, `sent`) with
 * what the person read (`said`, `titles`). `beforeEach` resets this shared state and changes the
 * person, since the client and the storage live on from test to test.
 */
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
import { line as phone } from './line';
import { CHANGED, NO_ANSWER } from './send';
import { firstPage, type Once, useSendOnce } from './sendOnce';
import { isAlike } from './server';

/** What happens to a notice on its way to the school, and to the app's question whether it has arrived. */
type Line =
  | 'good'
  | 'broken'
  | 'forbidden'
  | 'answer lost'
  | 'written otherwise'
  | 'silent'
  | 'lost'
  | 'lost in silence'
  | 'lost till later'
  | 'refused'
  | 'no list'
  | 'answer lost, no list'
  | 'empty list'
  | 'signed out'
  | 'dead';
let line: Line;
/**
 * The titles that the school has stored, oldest first. A row's id is its position here, so within
 * a test the list may only grow at its end.
 */
let board: string[];
/** How the school lists its notices, 20 on a page. */
let order: 'newest first' | 'oldest first' | 'oldest first, counted';
/** The numbers of further requests whose answers get lost. */
let losses: number[];
/**
 * Counts from 0 the requests that `answerOf` has answered. A request that fails inside `answerOf`
 * doesn't move the count.
 */
let requests: number;
/**
 * Counts the notices that reach the school, including those it refuses or doesn't store.
 */
let sent: number;
/** Whether a notice was sent since the last press. */
let isGone: boolean;
/**
 * Its name is "TypeError", which `useServer` takes for a lost connection and answers by asking
 * once more.
 */
const lost = new TypeError('Network request failed');
function answer(operation: ApolloLink.Operation) {
  // The answer is worked out before it can get lost, so a notice whose number is in `losses` is on
  // the board all the same.
  const result = answerOf(operation);
  if (losses.includes(requests++)) throw lost;
  return result;
}
function answerOf({ operationName, variables }: ApolloLink.Operation) {
  // After a lost answer, the question whether the notice has arrived gets no answer either.
  if (line === 'dead' || (isGone && (line === 'silent' || line === 'lost in silence'))) throw lost;
  if (operationName !== 'CreateNotice') {
    // This hits the question that comes before the notice, so the notice itself doesn't go out.
    if (line === 'signed out') throw Object.assign(new Error('Session expired'), { unsent: true });
    if (line === 'empty list') return { data: { notices: { data: [] } } };
    // Also covers 'answer lost, no list'. The school answers with an error here, while 'empty
    // list' is a proper answer without rows.
    if (line.endsWith('no list')) return { data: null, errors: [{ message: 'Forbidden' }] };
    // Some schools leave empty fields out.
    const row = { content: null, category: '', priority: '', createdAt: null };
    const all = board.map((title, at) => ({ ...row, title, noticeId: `${at}` }));
    // Only one page exists, whatever page is asked for. With 21 titles and the oldest first, the
    // newest title is missing from it.
    return { data: { notices: { data: (order === 'newest first' ? all.reverse() : all).slice(0, 20) } } };
  }
  sent++;
  isGone = true;
  // Another notice appears although this one is refused, so a new row alone must not pass for the
  // message.
  if (line === 'forbidden') {
    board.push('Exams');
    return { data: null, errors: [{ message: 'Not for you' }] };
  }
  if (line === 'refused') return { data: { createNotice: { success: false, message: 'No' } } };
  const { title } = variables.input;
  // The three lines that begin with 'lost' store nothing, while 'answer lost' and 'silent' do.
  // 'written otherwise' turns "Trip" into "Notice: Trip", which `isAlike` doesn't match.
  if (!line.startsWith('lost')) board.push(line === 'written otherwise' ? `Notice: ${title}` : title);
  // The school fails after it has stored the notice.
  if (line === 'broken') return { data: null, errors: [{ message: 'Internal server error' }] };
  // Whatever comes this far and isn't one of these three has its answer lost, after the board has
  // been settled above.
  if (!['good', 'no list', 'empty list'].includes(line)) throw lost;
  return { data: { createNotice: { success: true, message: '' } } };
}
/**
 * Holds back notices with the description 'slow' until a test resolves it. Other requests don't
 * wait for it.
 */
let held: Promise<unknown>;
/**
 * With the policy 'all' an error comes back inside the result instead of being thrown. `useServer`
 * relies on this when it reads the error's name to decide whether to ask again.
 */
const client = new ApolloClient({
  link: new ApolloLink((operation) =>
    from(Promise.resolve(operation.variables.input?.description === 'slow' && held).then(() => answer(operation))),
  ),
  cache: new InMemoryCache(),
  defaultOptions: { watchQuery: { errorPolicy: 'all' }, query: { errorPolicy: 'all' }, mutate: { errorPolicy: 'all' } },
});

type Notice = { input: { title: string; description?: string } };
/**
 * Without `find` there is no list to look in, so a lost answer stays in doubt until the person
 * decides.
 */
const unseen: Once<Notice> = { says: ({ input }) => input.title };
const byTitle: Once<Notice> = {
  ...unseen,
  async find({ input }, server) {
    const { notices } = await server(GET_ALL_SCHOOL_NOTICES, { page: 1, limit: 20 });
    // With the newest first, a new notice stands on the first page however long the list is, so no
    // limit applies. In the other orders a full page of 20 may hide it.
    const limit = order === 'newest first' ? Number.POSITIVE_INFINITY : 20;
    const total = order === 'oldest first, counted' ? board.length : null;
    // The stored content is null and the sent one is '', which `asKept` treats alike, so the title
    // alone decides. The description plays no part.
    return firstPage(notices?.data, { limit, total }, (one) => [
      one.noticeId,
      isAlike([one.title, one.content], [input.title, '']),
    ]);
  },
};
/**
 * Messages in doubt are remembered by person, so a new number keeps one test's doubts out of the
 * next.
 */
let people = 0;
/**
 * Opening twice within a test gives two forms of the same person, since the default is read at the
 * time of the call.
 */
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
  const send = (title = 'Trip', description = '', unchanged?: () => Promise<boolean>, begin?: () => void) => {
    // Starts the press afresh: under 'silent' the look before the notice still gets its answer,
    // and the look after it doesn't.
    isGone = false;
    return result.current[0]({ input: { title, description } as never }, { unchanged, begin });
  };
  // `press` waits for the outcome within `act`. `send` gives the bare promise, for tests that do
  // something while the message is still on its way.
  return { send, unmount, press: (...more: Parameters<typeof send>) => act(async () => !!(await send(...more))) };
}

/** Removes the texts of sent messages. Other tabs never have them, and the same tab loses them at the next sign-in. */
async function dropWords() {
  // Only keys with a third part after a second space are removed. The others stay, so the app
  // still knows that something was sent, but not what it said.
  const keys = (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith('unanswered ') && key.split(' ')[2]);
  await AsyncStorage.multiRemove(keys);
}

let yes: boolean;
beforeEach(() => {
  people++;
  [line, board, sent, yes] = ['good', [], 0, true];
  [order, losses, requests] = ['newest first', [], 0];
  // The last button agrees and the first one declines. With a single button both come to the same.
  onDialog(({ choices, answer }) => answer(yes ? choices.length - 1 : 0));
});

// In the last row, the first "Trip" was already listed before the second press, so its id doesn't
// count as new. The lost one is therefore known to be missing and goes out again: three requests,
// two arrivals.
test.each<[string, Line[], outcomes: boolean[], arrived: number, requests: number]>([
  ['an answer that gets lost is no failure', ['answer lost'], [true], 1, 1],
  ['what was stored is done, though the answer is an error', ['broken'], [true], 1, 1],
  ['what got lost itself goes out again', ['lost', 'good'], [false, true], 1, 2],
  ['what was refused goes out again', ['refused', 'good'], [false, true], 1, 2],
  ['without a line nothing goes out', ['dead', 'good'], [false, true], 1, 1],
  ['nor does it after the end of the sign-in', ['signed out', 'good'], [false, true], 1, 1],
  ['what is wanted twice arrives twice', ['good', 'good'], [true, true], 2, 2],
  ['a second one is not taken for the first', ['good', 'lost', 'good'], [true, false, true], 2, 3],
])('%s', async (_, lines, outcomes, arrived, requests) => {
  const { press } = await open();
  const got: boolean[] = [];
  for (const next of lines) {
    line = next;
    got.push(await press());
  }
  // One title for each press also proves that no question came in between.
  expect([got, board.length, sent, titles()]).toEqual([
    outcomes,
    arrived,
    requests,
    outcomes.map((one) => (one ? 'Sent' : 'Not sent')),
  ]);
});

// Without losses, request 0 is the look before, 1 the notice and 2 the look after it. With [1, 2]
// the notice's answer and the first look for it get lost, and the repeated look, number 3, finds
// the notice.
test.each([
  ['of the look before it', [0]],
  ['of the notice', [1]],
  ['of the notice, and of the look for it', [1, 2]],
])('a lost answer costs nobody a press or a question: that %s', async (_, numbers) => {
  losses = numbers;
  const { press } = await open();
  expect([await press(), board, titles()]).toEqual([true, ['Trip'], ['Sent']]);
});

test.each(['oldest first', 'oldest first, counted'] as const)(
  'what may stand on a later page does not go out again unasked: %s',
  async (how) => {
    order = how;
    // Fills the page, so "Trip" becomes row 21 and can't be seen, whether or not the school gives
    // a total.
    board = Array(20).fill('Exams');
    const { press } = await open();
    line = 'answer lost';
    await press();
    [line, yes] = ['good', false];
    expect([await press(), sent, titles()]).toEqual([false, 1, ['Not confirmed', 'Send again?']]);
  },
);

test('what the phone had not seen yet is not taken for the message', async () => {
  const notices = { query: GET_ALL_SCHOOL_NOTICES, variables: { page: 1, limit: 20 } };
  // Puts a list without "Picnic" into the cache. If the rows before the press came from there, the
  // colleague's "Picnic" would look new and pass for the lost message.
  await client.query({ ...notices, fetchPolicy: 'network-only' });
  board.push('Picnic');
  // A screen that doesn't use the cache doesn't keep the cached list up to date either.
  const screen = client.watchQuery({ ...notices, fetchPolicy: 'no-cache' }).subscribe(() => {});
  const { press } = await open();
  line = 'lost';
  expect(await press('Picnic')).toBe(false);
  line = 'good';
  expect([await press('Picnic'), board.length]).toEqual([true, 2]);
  // The client is shared, so this question would otherwise stay active in later tests.
  screen.unsubscribe();
});

const ARRIVED = 'It has arrived: with another one there will be two.';
/**
 * Must equal the default `maybe` of `useSendOnce`, since some tests compare the whole dialog with
 * it.
 */
const MAYBE = 'It may have been saved all the same: please look for it first.';
/**
 * How the second press differs from the first: its text, the form it comes from, how many newer
 * notices stand above the first, and the line. What is left out stays as it was, with a good line.
 */
type Second = { text?: string; from?: 'another form' | 'another tab'; newer?: number; line?: Line };
// `isDone` is what a "no" gives. Declining a second copy of a message that has arrived counts as
// sent, because the person has what they wanted. Declining another text, or declining in doubt,
// doesn't.
test.each<[string, Second, question: RegExp, no: string, isDone: boolean]>([
  ['the same', {}, new RegExp(`^Send again\\?: Trip\n\nThis was sent on .*\\. ${ARRIVED}`), 'Only Once', true],
  ['the same from another form', { from: 'another form' }, new RegExp(ARRIVED), 'Only Once', true],
  [
    'a corrected one',
    { text: 'Tour' },
    /^Send this too\?: Tour\n\nBefore it, on .*, this was sent:\n\nTrip\n\nIt has arrived: with this/,
    'Cancel',
    false,
  ],
  ['one from another tab', { from: 'another tab' }, new RegExp(`: One like it was sent .*${MAYBE}`), 'Cancel', false],
  ['one after a page of newer ones', { newer: 20 }, new RegExp(`: Trip\n\n.*${MAYBE}`), 'Cancel', false],
  [
    'one where the school shows no list any more',
    { line: 'no list' },
    new RegExp(`: Trip\n\n.*${MAYBE}`),
    'Cancel',
    false,
  ],
  ['one where its list is empty', { line: 'empty list' }, new RegExp(`: Trip\n\n.*${MAYBE}`), 'Cancel', false],
])('as long as nobody knows of the first, the next one is asked about: %s', async (_, second, question, no, isDone) => {
  board.push('Picnic');
  const first = await open();
  line = 'silent';
  expect([await first.press(), said]).toEqual([false, [`Not confirmed: ${NO_ANSWER}`]]);
  // Without a connection the app can't look for the first message, so the second press sends
  // nothing and the doubt remains.
  line = 'dead';
  expect([await first.press(), sent, said[1]]).toEqual([
    false,
    1,
    expect.stringMatching(/^Not confirmed: No connection/),
  ]);

  line = second.line ?? 'good';
  // Twenty newer notices fill the page exactly and push the first "Trip" off it.
  board.push(...Array(second.newer ?? 0).fill('Exams'));
  if (second.from === 'another tab') await dropWords();
  const { press } = second.from ? await open() : first;
  const buttons: string[] = [];
  // The expectations below count on `said` and `titles` starting empty with a new handler.
  onDialog(({ choices, answer }) => {
    buttons.push(choices[0]?.text ?? '');
    answer(yes ? choices.length - 1 : 0);
  });
  yes = false;
  expect([await press(second.text), sent, buttons[0]]).toEqual([isDone, 1, no]);
  expect(said[0]).toMatch(question);
  if (isDone) return expect(titles()).toEqual(['Send again?', 'Sent']);
  // The next press asks again and doesn't send the notice by itself.
  expect([await press(second.text), sent]).toEqual([false, 1]);
  yes = true;
  expect([await press(second.text), sent]).toEqual([true, 2]);
  const [asked] = titles();
  // Agreeing has settled the doubt and the answer was good, so this press goes out without a
  // question: three questions for four presses.
  expect([await press(second.text), sent, titles()]).toEqual([true, 3, [asked, asked, asked, 'Sent', 'Sent']]);
});

test('a new row that nobody recognises may be the message', async () => {
  const { press } = await open();
  line = 'written otherwise';
  expect([await press(), said]).toEqual([false, [`Not confirmed: No answer came.\n${MAYBE}`]]);
  [line, yes] = ['good', false];
  // The flag 's' lets the dot match line breaks, as the question runs over several lines.
  expect([await press(), sent, said[1]]).toEqual([
    false,
    1,
    expect.stringMatching(new RegExp(`^Send again\\?.*${MAYBE}`, 's')),
  ]);
});

test('without a line only the message in doubt may have been saved', async () => {
  const { press } = await open();
  line = 'silent';
  await press('Trip');
  line = 'dead';
  await press('Tour');
  await press('Trip');
  const reason = 'No connection. Please check the internet and try again.';
  // "Tour" was never sent, so its text carries no warning. "Trip" is still in doubt and does.
  expect(said.slice(1)).toEqual([`Not sent: ${reason}`, `Not confirmed: ${reason}\n${MAYBE}`]);
});

test.each([
  // The person may want it twice, such as a second payment of the same sum, so it must not read as sent.
  [
    'the same message again',
    'Trip',
    [false, expect.stringMatching(/^Not sent again: The first one has arrived.*\nTrip$/)],
  ],
  ['another message', 'Tour', [false]],
])('leaving the form while the app looks for a lost message that has arrived: %s', async (_, title, outcome) => {
  let looked: Promise<unknown> | undefined;
  // Waits only once `looked` is set, so the first press runs through and the second one stops in
  // its search for the first.
  const find: typeof byTitle.find = async (...more) => {
    await looked;
    return byTitle.find?.(...more);
  };
  const { press, send, unmount } = await open({ ...byTitle, find });
  line = 'silent';
  await press('Trip');
  line = 'good';
  const { promise, resolve } = Promise.withResolvers<void>();
  looked = promise;
  // Behaves like the `begin` of a form that has been left: it throws, which keeps the message from
  // going out.
  const begin = () => {
    throw Object.assign(new Error('The form was left.'), { name: 'AbortError' });
  };
  let pressed: Promise<unknown> | undefined;
  await act(async () => {
    pressed = send(title, '', undefined, begin);
  });
  await unmount();
  resolve();
  expect([!!(await pressed), ...said.slice(1), sent]).toEqual([...outcome, 1]);
});

test('whoever has decided about a message is not asked again while the next one is refused, and what came with it stays', async () => {
  const onRefused = jest.fn();
  const { press } = await open({ ...byTitle, onRefused });
  // The loop assigns the shared `line` itself. The second press asks and gets a yes, and that
  // decision holds for the two after it. `onRefused` stays quiet, since the first message may
  // still need the same files.
  for (line of ['silent', 'refused', 'dead', 'refused'] as const) await press();
  expect([sent, board, onRefused.mock.calls]).toEqual([3, ['Trip'], []]);
  line = 'good';
  expect([await press(), board]).toEqual([true, ['Trip', 'Trip']]);
  line = 'refused';
  await press();
  // The good answer has ended the doubt, so a refusal now does run `onRefused`.
  expect([sent, onRefused.mock.calls.length]).toEqual([5, 1]);
  const refused = Array(3).fill('Not sent');
  expect(titles()).toEqual(['Not confirmed', 'Send again?', ...refused, 'Sent', 'Not sent']);
});

test('what another tab has settled of its own leaves the message of this one in doubt', async () => {
  const { press } = await open();
  line = 'lost in silence';
  await press();
  const before = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
  await dropWords();
  line = 'good';
  expect(await (await open()).press()).toBe(true);
  // Gives this tab its own texts back, as if the other tab had never touched them. The other tab's
  // "Trip" is on the board by now, so a "no" counts as done.
  await AsyncStorage.multiSet(before.filter(([key]) => key.split(' ')[2]) as [string, string][]);
  yes = false;
  expect([await press(), sent, board, titles()]).toEqual([
    true,
    2,
    ['Trip'],
    ['Not confirmed', 'Send again?', 'Sent', 'Send again?', 'Sent'],
  ]);
});

test('whatever happens, nothing is there twice unasked, told as sent without being there, or held back for ever', async () => {
  const lines: Line[] = ['good', 'broken', 'answer lost', 'silent', 'lost', 'lost in silence', 'refused', 'dead'];
  lines.push('lost till later', 'no list', 'answer lost, no list');
  let seed = 7;
  const pick = <One,>(from: readonly One[]) => {
    // The fixed seed makes every run of the test take the same path, so a failure can be repeated.
    // The product stays below 2^53 and is exact. The first value is 7 * 48271 = 337897, which is
    // odd and picks 30 from [0, 30].
    seed = (seed * 48271) % 2147483647;
    return from[seed % from.length] as One;
  };
  for (let run = 0; run < 150; run++) {
    people++;
    board = Array(pick([0, 30])).fill('Exams');
    order = pick(['newest first', 'oldest first', 'oldest first, counted'] as const);
    let form = await open();
    /** Whether a notice has arrived without its writer knowing. */
    let isOpen = false;
    const story: string[] = [order];
    for (let step = 0; step < 8; step++) {
      const happens = pick(['press', 'press', 'press', 'restart', 'another tab', 'a colleague'] as const);
      const text = pick(['Trip', 'Tour']);
      story.push(`${happens} ${text}`);
      // A colleague may use the same text, so only the ids tell the rows apart. 25 rows are more
      // than a page.
      if (happens === 'a colleague') board.push(...Array(pick([1, 1, 25])).fill(text));
      else if (happens !== 'press') {
        await form.unmount();
        if (happens === 'another tab') await dropWords();
        form = await open();
      } else {
        [line, yes] = [pick(lines), pick([true, false])];
        story.push(`${line} ${yes}`);
        const [before, there] = [sent, board.length];
        onDialog(({ choices, answer }) => answer(yes ? choices.length - 1 : 0));
        const done = await form.press(text);
        // The notice arrives after the app has finished looking for it, so even a look that found
        // nothing may be wrong later.
        if (line === 'lost till later' && isGone) board.push(text);
        // The space matters: "Send again?" and "Send this too?" are questions, "Sent" is not.
        const wasAsked = titles().some((title) => title?.startsWith('Send '));
        const told = { story, said: [...said] };
        // `told` stands on both sides, so it can't fail the comparison but shows the whole story
        // when the last field does.
        if (sent > before) expect({ ...told, unasked: isOpen && !wasAsked }).toEqual({ ...told, unasked: false });
        if (wasAsked && !yes) expect({ ...told, sent }).toEqual({ ...told, sent: before });
        if (done) expect({ ...told, board }).toEqual({ ...told, board: expect.arrayContaining([text]) });
        if (line === 'good' && yes) expect({ ...told, done }).toEqual({ ...told, done: true });
        if (done || (wasAsked && yes)) isOpen = false;
        // Must follow the line above: a yes settles the earlier notice, but the one just sent may
        // itself have arrived unknown to its writer.
        if (board.length > there && !done) isOpen = true;
      }
    }
    await form.unmount();
  }
});

test('nobody is asked about what was lost long ago, by somebody else, or reads on a computer what it said', async () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  line = 'answer lost';
  await (await open(unseen)).press('The secret of Room 12');
  await dropWords();
  expect(JSON.stringify(await AsyncStorage.multiGet(await AsyncStorage.getAllKeys()))).not.toContain('Room');
  line = 'good';
  expect(await (await open(unseen, 'somebody else')).press('The secret of Room 12')).toBe(true);
  // `Date.now()` still gives the frozen time here, so this is exactly 31 days after the first
  // press.
  clock.mockReturnValue(Date.now() + 31 * 24 * 3_600_000);
  expect(await (await open(unseen)).press('The secret of Room 12')).toBe(true);
  clock.mockRestore();
  expect([board.length, titles()]).toEqual([3, ['Not confirmed', 'Sent', 'Sent']]);
});

test('of one kind only one is on its way, and the next one is asked about, whatever has become of the first', async () => {
  const [one, other] = [await open(), await open()];
  let outcomes: unknown[] = [];
  const send = (...second: string[]) =>
    act(async () => {
      const { promise, resolve } = Promise.withResolvers<void>();
      held = promise;
      // The second press on the same form is dropped while the first runs. The other form presses
      // after 20 ms, still before the first is let go at 50 ms, and has to wait its turn.
      const all = [one.send('Tour', 'slow'), one.send('Tour', 'slow'), pause(20).then(() => other.send(...second))];
      await pause(50);
      expect(sent).toBe(0);
      resolve();
      outcomes = await Promise.all(all);
    });
  yes = false;
  await send('Tour', 'slow');
  expect([outcomes.map(Boolean), board, titles()]).toEqual([
    [true, false, true],
    ['Tour'],
    ['Sent', 'Send again?', 'Sent'],
  ]);
  // `send` expects 0 while the first message is held back.
  sent = 0;
  await send('Trip');
  expect([outcomes.map(Boolean), board]).toEqual([
    [true, false, false],
    ['Tour', 'Tour'],
  ]);

  // Messages for different people don't wait for one another.
  const toEach: Once<Notice> = { ...byTitle, to: ({ input }) => input.title };
  const [mine, yours] = [await open(toEach), await open(toEach)];
  onDialog();
  await act(async () => void (await Promise.all([mine.send('Asha'), yours.send('Bina')])));
  // Sorted, because two messages that don't wait for each other may arrive in either order. The
  // first two titles are from the steps above.
  expect([board.slice(2).sort(), titles()]).toEqual([
    ['Asha', 'Bina'],
    ['Sent', 'Sent'],
  ]);
});

test.each<[string, Line, told: string]>([
  ['the answer is lost', 'answer lost', `No answer came.\n${MAYBE}`],
  ['the school breaks', 'broken', `Internal server error\n${MAYBE}`],
])('where nobody can look, the reason stands beside the doubt: %s', async (_, first, told) => {
  const { press } = await open(unseen);
  line = first;
  await press();
  yes = false;
  expect([await press(), sent]).toEqual([false, 1]);
  yes = true;
  line = 'good';
  expect([await press(), sent, said[0], titles()]).toEqual([
    true,
    2,
    `Not confirmed: ${told}`,
    ['Not confirmed', 'Send again?', 'Send again?', 'Sent'],
  ]);
});

test.each([
  ['what a phone without any line has kept is not asked about later', true, ['Not sent', 'Sent']],
  ['what may have gone out by a line that was just back is', false, ['Not confirmed', 'Send again?', 'Sent']],
])('%s', async (_, staysCut, told) => {
  const { press } = await open(unseen);
  [line, phone.isCut] = ['lost', true];
  const pressed = press();
  // Set while the press is still running, so it is the state at the failure that counts. `sent`
  // becomes 2 in both cases, as the school also counts the lost notice.
  phone.isCut = staysCut;
  await pressed;
  [line, phone.isCut] = ['good', false];
  expect([await press(), sent, titles()]).toEqual([true, 2, told]);
});

test.each([
  ['does not know', true, 'Not sent: Internal server error'],
  ['may have paid', false, `Not confirmed: Internal server error\n${MAYBE}`],
])('an error of the server about somebody whom it %s', async (_, isImpossible, told) => {
  const { press } = await open({ ...unseen, isImpossible: async () => isImpossible });
  line = 'broken';
  await press();
  expect(said).toEqual([told]);
  await press();
  // An error about somebody for whom nothing can be stored is a plain no, so it leaves no doubt to
  // ask about.
  expect(titles().includes('Send again?')).toBe(!isImpossible);
});

test.each([
  ['where nobody can look', unseen],
  ["where a colleague's notice has come meanwhile", byTitle],
])('a no in words of the server is a no: the same goes out again without a question, %s', async (_, once) => {
  const { press } = await open(once);
  line = 'forbidden';
  expect(await press()).toBe(false);
  line = 'good';
  expect([await press(), titles()]).toEqual([true, ['Not sent', 'Sent']]);
});

test('nothing goes out over what the person has not seen, and whoever has left reads which one it is about', async () => {
  const { press, send, unmount } = await open();
  expect([await press('Trip', '', async () => false), sent, said]).toEqual([false, 0, [`Not sent: ${CHANGED}`]]);
  expect(await press('Trip', '', async () => true)).toBe(true);
  line = 'refused';
  const { promise, resolve } = Promise.withResolvers<void>();
  held = promise;
  let late: Promise<unknown> | undefined;
  await act(async () => {
    // No `begin` is given, so leaving the form doesn't stop this message. Its outcome then carries
    // the first line of its text as a name.
    late = send('Exams', 'slow');
  });
  await unmount();
  resolve();
  await late;
  expect(said.at(-1)).toBe('Not sent: No\nExams');
});
