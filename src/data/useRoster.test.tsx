/*
 * Runs saves and deletes of a one-student grid against a fake server whose answers can be slow,
 * lost or changed by somebody else. Each test starts in class `a`, where the server holds '10',
 * marks something else, and then sets `stored` or `slow` to decide what the next look brings.
 * `grid` hands the hooks' latest values to the test body, and `said` collects what the person was
 * told. Marks and running saves outlive the screen, so some tests close the page in mid-save and
 * open it again.
 */
import { act, screen } from '@testing-library/react-native';
import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_SECTION_LIST } from '@/api/principal';
import { CREATE_NOTICE } from '@/api/shared';
import { later, open, settled } from '@/common/testing';
import { onDialog, said } from '@/ui/testing';
import { books, useMark, useRegister } from './register';
import { useSend } from './send';
import { useRoster } from './useRoster';

// Sections stand for students, and their names for texts in the cells of a grid.
const read = ({ sectionsByClassId }: ResultOf<typeof GET_SECTION_LIST>) =>
  (sectionsByClassId ?? []).map((one) => [one.sectionId ?? '', one.sectionName || null] as const);
const cells = (text: string) => ({ sectionsByClassId: [{ sectionId: 'asha', sectionName: text }] });

let grid: ReturnType<typeof useGrid>;
function useGrid() {
  const [classId, turnTo] = useState('a');
  const roster = useRoster(GET_SECTION_LIST, { classId });
  const [send] = useSend(CREATE_NOTICE, { done: ['Saved'], refused: ['Error'] });
  const marks = useRegister({ owner: 'sita', key: classId, data: roster.data, read, cycle: [] });
  return { roster, send, marks, turnTo };
}
function Grid() {
  const own = useGrid();
  // Without a dependency list this runs after every commit, so a test that reads `grid` after an
  // `act` gets the functions and marks of the newest render.
  useEffect(() => {
    grid = own;
  });
  return <Text>{`"${useMark(own.marks, 'asha')}"`}</Text>;
}

let page: Awaited<ReturnType<typeof open>>;
/** The server answers only when this has ended. */
let slow: Promise<unknown> | undefined;
/** What the server has, or why it does not answer. */
let stored: string | Error;
async function type(text: string) {
  stored = '10';
  page = await open(<Grid />, {
    async GetSectionList({ classId }) {
      // The wait comes before `stored` is read, so a held-back answer carries what the server has
      // at the end of the wait.
      await slow;
      return stored instanceof Error ? stored : cells(classId === 'a' ? stored : '20');
    },
    // `lost` is declared further down; the arrow function reads it only when a message is sent,
    // after the module has run.
    CreateNotice: () => lost,
  });
  await screen.findByText('"10"');
  await act(async () => grid.marks.mark('asha', text));
}
const save = (send: Parameters<typeof grid.roster.saveRegister>[1]) =>
  act(() => grid.roster.saveRegister([grid.marks], send));

beforeEach(() => {
  slow = undefined;
  // Marks stay in the books after a page is closed, so without this one test would begin with the
  // marks of another.
  books.clear();
  onDialog();
});

test.each([
  ['somebody else has saved', '30', /^Not saved: Somebody else/],
  ['the server can not be asked', new Error('Broken'), /^Not saved: Broken/],
] as const)('nothing is sent when %s', async (_, now, words) => {
  await type('20');
  // The grid has loaded '10' and marked '20'. Only now does the server change, so the look before
  // sending finds '30', which is neither of the two.
  stored = now;
  const send = jest.fn(async () => true);
  expect(await save(send)).toBe(false);
  expect(send).not.toHaveBeenCalled();
  expect(said).toEqual([expect.stringMatching(words)]);
});

test('what was not stored is still to be saved, and a grid that reads back shows what the server made of it', async () => {
  await type('45.5');
  expect(await save(async () => false)).toBe(false);
  expect([grid.marks.isSaved(), grid.marks.unsaved()]).toEqual([false, 1]);

  // The refetch ends before the save reports success. The grid must then show the server's '46' in
  // place of the typed '45.5', and the next mark counts as the one unsaved change.
  await save(async () => {
    stored = '46';
    await grid.roster.refetch();
    return true;
  });
  screen.getByText('"46"');
  await act(async () => grid.marks.mark('asha', '47'));
  expect(grid.marks.unsaved()).toBe(1);
});

test('what the server has after a save shows, though it is what was there before', async () => {
  await type('20');
  expect(await save(async () => true)).toBe(true);
  expect(grid.marks.markOf('asha')).toBe('20');
  // The save reported success but `stored` is still '10', so this answer equals the first one. It
  // counts only because `useRoster` makes a new object for every answer.
  await act(() => grid.roster.refetch());
  expect([grid.marks.markOf('asha'), grid.marks.isSaved()]).toEqual(['10', false]);
});

test('a look at another register on a slow line brings nothing back that was there before a save', async () => {
  await type('20');
  const send = jest.fn(async () => {
    stored = '20';
    return true;
  });
  await save(send);
  await settled();
  const answer = later({});
  slow = answer.promise;
  // Turning back to `a` while the line hangs leaves just the '10' from before the save at hand.
  // That older answer must not replace the saved '20'.
  for (const next of ['b', 'a']) await act(async () => grid.turnTo(next));
  expect([grid.marks.markOf('asha'), grid.marks.isSaved()]).toEqual(['20', true]);

  await act(async () => grid.marks.mark('asha', '40'));
  await act(async () => answer.come());
  expect([await save(send), send.mock.calls.length, said]).toEqual([true, 2, []]);
});

const lost = new TypeError('Network request failed');
test.each<[string, (typeof stored)[], boolean, RegExp]>([
  ['is there', ['10', '20'], true, /^Saved/],
  ['is not there', ['10', '10'], false, /^Error: No connection/],
  ['can not be looked for', ['10', lost], false, /^Not confirmed/],
])('after a lost answer the register looks for what was sent, which %s', async (_, looks, done, words) => {
  await type('20');
  const send = jest.fn((_: unknown, arrived: () => Promise<unknown>) => {
    // The look before sending has already used the first entry; from here on the look after the
    // lost answer finds the second one.
    stored = looks[1] ?? lost;
    return grid.send({ input: {} as never }, { refresh: 'none', arrived });
  });
  stored = looks[0] ?? lost;
  expect(Boolean(await save(send))).toBe(done);
  expect([said, grid.marks.unsaved()]).toEqual([[expect.stringMatching(words)], done ? 0 : 1]);
});

test('what the next register holds is no sign that the one before was saved', async () => {
  await type('20');
  let lose = () => {};
  const answer = new Promise<void>((done) => {
    lose = done;
  });
  let saving: Promise<boolean> | undefined;
  await act(async () => {
    // Class `b` holds '20', just what was marked in `a`. The late look still asks for `a`, finds
    // '10' there and so gives false, although the screen shows `b`.
    saving = grid.roster.saveRegister([grid.marks], (_, arrived) => answer.then(() => arrived()));
  });
  await act(async () => grid.turnTo('b'));
  await screen.findByText('"20"');
  await act(async () => lose());
  expect(await saving).toBe(false);
});

test.each([
  ['stored', true, { left: 0, unsaved: 0 }],
  ['refused', false, { left: 0, unsaved: 1 }],
])('a register that is opened again while its save runs waits for it, which is %s', async (_, done, then) => {
  await type('20');
  let answer = (_: boolean) => {};
  const sent = new Promise<boolean>((come) => {
    answer = come;
  });
  // `void` keeps `act` from waiting for the save, which ends only when `answer` is called further
  // down.
  await act(async () => void grid.roster.saveRegister([grid.marks], () => sent));
  await page.unmount();
  page = await open(<Grid />, { GetSectionList: () => cells('10') });
  await settled();
  // The server still says '10', but the reopened grid shows the mark that is on its way.
  screen.getByText('"20"');
  expect([grid.roster.saving, grid.marks.left()]).toEqual([true, 0]);
  await act(async () => answer(done));
  expect([grid.roster.saving, grid.marks.left(), grid.marks.unsaved()]).toEqual([false, then.left, then.unsaved]);
});

test('a second press looks anew for what it has sent', async () => {
  await type('20');
  let tries = 0;
  const send = (_: unknown, arrived: () => Promise<unknown>) => {
    tries += 1;
    if (tries === 2) stored = '20';
    return arrived();
  };
  // The second call looks again only because `useRoster` forgets a look once it has ended. The
  // first look finds '10', the second '20'; a remembered answer would fail twice.
  const twice: typeof send = async (latest, arrived) => (await send(latest, arrived)) || send(latest, arrived);
  expect(await save(twice)).toBe(true);
  expect(grid.marks.unsaved()).toBe(0);
});

test.each(['save', 'delete'])(
  'while a %s is on its way nothing else goes out of the register, wherever it is pressed',
  async (first) => {
    await type('20');
    let answer = () => {};
    const slow = () =>
      new Promise<boolean>((done) => {
        answer = () => done(true);
      });
    const { saveRegister, emptyRegister } = grid.roster;
    let isDone: Promise<boolean> | undefined;
    await act(async () => {
      isDone = first === 'save' ? saveRegister([grid.marks], slow) : emptyRegister(grid.marks, slow);
    });
    await page.unmount();
    page = await open(<Grid />, { GetSectionList: () => cells('10') });
    await settled();
    screen.getByText('"20"');
    await act(async () => grid.marks.mark('asha', '30'));
    const next = jest.fn(async () => true);
    const pressed = async () => [await save(next), await act(() => grid.roster.emptyRegister(grid.marks, next))];
    // The entries are worked out in order: `saving` is read first, then both buttons are pressed,
    // and the calls are counted last. Both presses give false without reaching `next`.
    expect([grid.roster.saving, await pressed(), next.mock.calls.length]).toEqual([true, [false, false], 0]);

    await act(async () => answer());
    // The first action succeeds, yet '30' was marked while it ran, so one change is left to save.
    expect([await isDone, grid.roster.saving, grid.marks.unsaved(), grid.marks.markOf('asha')]).toEqual([
      true,
      false,
      1,
      '30',
    ]);
    // The server now has the outcome of the first action: '20' after a save, or an empty text,
    // which `read` turns into null, after a delete. The next save must not take either for
    // somebody else's change.
    stored = first === 'save' ? '20' : '';
    page = await open(<Grid />, { GetSectionList: () => cells(String(stored)) });
    expect([await save(next), said]).toEqual([true, []]);
  },
);

test('a save goes on for its own register when another one is opened at once', async () => {
  await type('30');
  const send = jest.fn(async () => true);
  let saving: Promise<boolean> | undefined;
  await act(async () => {
    // The save takes its marks and variables at the call, before the turn to `b`. Its look
    // therefore compares '10' with `a` and not with the '20' of `b`.
    saving = grid.roster.saveRegister([grid.marks], send);
    grid.turnTo('b');
  });
  await screen.findByText('"20"');
  expect([await saving, send.mock.calls.length, said]).toEqual([true, 1, []]);
});

test("the person's own mark is no change by somebody else, though its answer got lost and the next save never arrived", async () => {
  await type('20');
  /** A save on a broken line. Neither the marks nor the look for them get an answer, and the server then has `afterwards`. */
  const loseAnswer = (afterwards: string) =>
    save(async (_, arrived) => {
      // The line breaks only here, inside `send`. Had it broken earlier, the look before sending
      // would have refused the save.
      stored = new Error('Broken');
      await arrived().catch(() => {});
      stored = afterwards;
    });
  await loseAnswer('20');
  await act(async () => grid.marks.mark('asha', '30'));
  // The server keeps '20' from the first save while '30' never arrives. The last save must still
  // know '20' as the person's own mark, though a newer one was sent since.
  await loseAnswer('20');
  expect(await save(async () => true)).toBe(true);
  expect(said).toEqual([]);
});
