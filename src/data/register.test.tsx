/*
 * Drives the hooks of `./register` through a small screen and checks what a teacher would see and
 * what the phone keeps. A test opens `Screen` with a roster, taps rows or calls the register's
 * methods, shows a later roster, and then compares the texts on the screen or the records in the
 * storage. `Screen` hands its register to the variable `register`, so that a test can reach
 * methods that no row offers, such as `saving`. The storage and `books` outlive a single screen,
 * so the setup before each test empties both. A save is played in steps: `saving` takes the marks,
 * `isOvertaken` compares them with the server's, `unanswered` notes that they went out, and
 * `saved` settles them. The last tests use one text in place of a roster, then damaged and late
 * records.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { useEffect } from 'react';
import { AppState, Text } from 'react-native';
import { books, type Register, useCounts, useDraft, useMark, useRegister } from './register';
import { nextSignIn } from './signIn';
import { chance } from './testing';

/**
 * The order matters to nearly every expectation: a tap goes from present to absent to late and
 * back to present. The first mark also stands for a student without one, so a first tap on such a
 * student gives "absent".
 */
const CYCLE = ['present', 'absent', 'late'] as const;
type Mark = (typeof CYCLE)[number];
type Student = { id: string; status?: Mark };
/**
 * A missing status becomes null, which the register keeps apart from "present", though both are
 * drawn as "present".
 */
const read = (students: Student[]) => students.map(({ id, status }) => [id, status ?? null] as const);
const roster = (marks: Record<string, Mark | undefined>): Student[] =>
  Object.entries(marks).map(([id, status]) => ({ id, status }));
const three = roster({ asha: undefined, bina: 'absent', chet: undefined });

/**
 * Collects the id of a row at each drawing. The effect in `Row` has no list of dependencies, so it
 * runs after every drawing of that row and not just after the first.
 */
const drawn = jest.fn();
let register: ReturnType<typeof useRegister<Student[], Mark>>;

function Row({ register, id }: { register: Register<Mark>; id: string }) {
  const mark = useMark(register, id);
  useEffect(() => drawn(id));
  return <Text onPress={() => register.next(id)}>{`${id} ${mark}`}</Text>;
}
function Sums({ register }: { register: Register<Mark> }) {
  const { present, absent, late } = useCounts(register);
  return <Text>{`${present} present, ${absent} absent, ${late} late`}</Text>;
}
function Draft({ register }: { register: Register<Mark> }) {
  const { unsaved, left } = useDraft(register);
  return <Text onPress={register.bringBack}>{`${unsaved} unsaved; ${left} left behind`}</Text>;
}
type Props = { students: Student[] | undefined; day?: string; owner?: string };
function Screen({ students, day = 'monday', owner = 'ram' }: Props) {
  const own = useRegister({ owner, key: day, data: students, read, cycle: CYCLE });
  // Without dependencies, the effect runs after each drawing, so `register` is the one from the
  // latest drawing. After an unmount it still holds the last one, until another screen is drawn.
  useEffect(() => {
    register = own;
  });
  return (
    <>
      <Sums register={own} />
      <Draft register={own} />
      {students?.map(({ id }) => (
        <Row key={id} register={own} id={id} />
      ))}
    </>
  );
}

/**
 * Waits 20 ms of real time inside `act`, so that short timers, the storage and the drawings that
 * follow them are done before a test looks. A register reads its kept marks and writes new ones
 * after a delay, so a check without this wait could come too early.
 */
const settled = () => act(async () => void (await new Promise((done) => setTimeout(done, 20))));
/**
 * `show` draws the same mounted screen with other props, as when a reload brings a roster or the
 * person picks another day. To leave a register by closing its screen, a test calls `unmount`
 * instead.
 */
async function open(props: Props) {
  const { rerender, unmount } = await render(<Screen {...props} />);
  await settled();
  const show = async (next: Props) => {
    await rerender(<Screen {...next} />);
    await settled();
  };
  return { show, unmount };
}
/**
 * The space after the id keeps "s50" from also finding "s500".
 */
const tap = (id: string) => userEvent.press(screen.getByText(new RegExp(`^${id} `)));
/**
 * Takes the second word of each text that has exactly two, in the order of the roster. The sums
 * and the line about unsaved marks have more words and punctuation, so they don't match.
 */
const marks = () => screen.getAllByText(/^\w+ \w+$/).map((row) => row.props.children.split(' ')[1]);

/** Tells the app that it goes to the background. When the system closes an app, no other event comes. */
const [, hide] = jest.mocked(AppState.addEventListener).mock.calls[0] ?? [];
/**
 * Gives the marks in the storage by record and student. A mark without `aside` counts as
 * "register", which means it is still in use, while "left" asks for those left behind. Records
 * without a mark of that kind are dropped, so an empty result can still mean that marks of the
 * other kind are there. The move to the background comes first, because a tap is otherwise written
 * a little later.
 */
const kept = async (kind = 'register') => {
  hide?.('background');
  await settled();
  const keys = (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith('register'));
  const marks = (text: string | null) =>
    Object.entries<{ mark: string; aside?: string }>(JSON.parse(text ?? ''))
      .filter(([, { aside = 'register' }]) => aside === kind)
      .map(([id, { mark }]) => [id, mark]);
  const records = (await AsyncStorage.multiGet(keys)).map(([key, text]) => [key, marks(text)] as const);
  return Object.fromEntries(
    records.flatMap(([key, marks]) => (marks.length ? [[key, Object.fromEntries(marks)]] : [])),
  );
};

/** Restarts the app as after the system has closed it: nothing is unmounted first. */
function restart() {
  // The order counts: going to the background has the marks written, and only then does the memory
  // go. The other way round, a mark tapped just before would be in neither place.
  hide?.('background');
  books.clear();
}

// The storage is cleared after the restart, because the restart itself may write marks of the
// previous test. The state is set back to "active" because one test changes it, and leaving a
// screen in the background means something else.
beforeEach(async () => {
  restart();
  await AsyncStorage.clear();
  AppState.currentState = 'active';
});

// Bina starts at "absent", so two taps take her over "late" to "present". The next roster changes
// Chet, who has no mark of the teacher, so his "late" shows while the other two keep theirs. A
// roster that is missing for a moment loses nothing. After `markAll`, a tap on Chet goes from
// "late" round to "present", and `reset` uncovers the roster again.
test('taps go round, lie over every roster that comes, and are counted', async () => {
  const { show } = await open({ students: three });
  expect(marks()).toEqual(['present', 'absent', 'present']);
  await tap('asha');
  await tap('bina');
  await tap('bina');
  expect(marks()).toEqual(['absent', 'present', 'present']);

  await show({ students: roster({ asha: undefined, bina: 'absent', chet: 'late' }) });
  expect(marks()).toEqual(['absent', 'present', 'late']);
  await show({ students: undefined });
  await show({ students: three });
  expect(marks()).toEqual(['absent', 'present', 'present']);
  expect(screen.getByText('2 present, 1 absent, 0 late')).toBeTruthy();

  await act(async () => register.markAll('late'));
  await tap('chet');
  expect(marks()).toEqual(['late', 'late', 'present']);
  await act(async () => register.reset());
  expect(marks()).toEqual(['present', 'absent', 'present']);
  expect(await kept()).toEqual({});
});

// The counter is cleared after the first drawing, so the single entry stands for the tap and for
// the second `show`, which brings the same array and draws no row. The sums must still follow:
// 1000 present become 999 and 1 absent.
test('a tap draws one row of a thousand', async () => {
  const students = Array.from({ length: 1000 }, (_, at) => ({ id: `s${at}` }));
  const { show } = await open({ students });
  drawn.mockClear();
  await tap('s500');
  await show({ students });
  expect(drawn.mock.calls).toEqual([['s500']]);
  expect(screen.getByText('999 present, 1 absent, 0 late')).toBeTruthy();
});

test('another day starts without marks, and so does the way back', async () => {
  const { show } = await open({ students: three });
  // The first write is held up by 10 ms and then done by the usual mock, so the marks of Monday
  // may still be on their way to the storage when Tuesday opens. Neither day may end up with the
  // other's marks.
  const write = jest.mocked(AsyncStorage.setItem).getMockImplementation();
  jest.mocked(AsyncStorage.setItem).mockImplementationOnce(async (...record) => {
    await new Promise((done) => setTimeout(done, 10));
    return write?.(...record);
  });
  await tap('asha');
  await show({ students: three, day: 'tuesday' });
  expect(marks()).toEqual(['present', 'absent', 'present']);
  await tap('chet');
  // Monday's mark for Asha is missing here because the change of day has set it aside, and `kept`
  // asks for marks in use. The same happens to Chet's mark on Tuesday after the way back.
  expect(await kept()).toEqual({ 'register ram tuesday': { chet: 'absent' } });
  await show({ students: three });
  expect(marks()).toEqual(['present', 'absent', 'present']);
  expect(await kept()).toEqual({});
});

test('what was left unsaved comes back on demand, until a save', async () => {
  const { show, unmount } = await open({ students: three, day: 'friday' });
  await tap('asha');
  // Three taps bring Bina from "absent" over "late" and "present" to "absent" again. That is what
  // the roster has, so she isn't counted as unsaved, and later only Asha is left behind.
  for (let round = 0; round < 3; round++) await tap('bina');
  // The day is unknown for a moment, such as during a reload. That doesn't count as leaving the register.
  await show({ students: undefined, day: '' });
  await show({ students: three, day: 'friday' });
  expect(screen.getByText('1 unsaved; 0 left behind')).toBeTruthy();

  await show({ students: three, day: 'thursday' });
  expect(screen.getByText('0 unsaved; 0 left behind')).toBeTruthy();
  await unmount();
  expect(await kept('left')).toEqual({ 'register ram friday': { asha: 'absent' } });
  await open({ students: three, day: 'friday', owner: 'sita' });
  expect(screen.getByText('0 unsaved; 0 left behind')).toBeTruthy();

  // Marks left behind are offered, not applied: Asha is drawn as "present" until somebody presses
  // the line. A new tap on Chet is counted apart from them, and `bringBack` keeps it while it
  // returns Asha's "absent".
  await open({ students: three, day: 'friday' });
  expect(marks()).toEqual(['present', 'absent', 'present']);
  await tap('chet');
  await userEvent.press(screen.getByText('1 unsaved; 1 left behind'));
  expect(marks()).toEqual(['absent', 'absent', 'absent']);
  expect(await kept()).toEqual({ 'register ram friday': { asha: 'absent', chet: 'absent' } });

  await act(async () => register.saving().saved());
  // Closing a screen sets unsaved marks aside, so the register is opened, left and opened once
  // more. If the save had not settled the marks that were brought back, they would be counted as
  // left behind here.
  const again = await open({ students: three, day: 'friday' });
  await again.unmount();
  await open({ students: three, day: 'friday' });
  expect(screen.getByText('0 unsaved; 0 left behind')).toBeTruthy();
  expect(await kept('left')).toEqual({});

  // The phone has these marks from before the app was closed. "gone" isn't a mark of this register, so it is dropped.
  const late = { over: null, aside: 'left' };
  const text = JSON.stringify({ asha: { ...late, mark: 'late' }, bina: { ...late, mark: 'gone' } });
  await AsyncStorage.setItem('register ram sunday', text);
  await open({ students: three, day: 'sunday' });
  expect(screen.getByText('0 unsaved; 1 left behind')).toBeTruthy();
});

// `saving` takes the marks as they are at that moment. Chet is "absent" then and is tapped to
// "late" before `saved`, so his "late" stays unsaved. Asha and Bina are settled and no longer
// kept, but their marks stay on the screen, because the roster from before the save would
// otherwise flash up.
test('a save takes along what it stored, once a roster shows it, and leaves what was tapped since', async () => {
  const { show } = await open({ students: three });
  await tap('asha');
  await tap('bina');
  await tap('chet');
  expect(marks()).toEqual(['absent', 'late', 'absent']);
  const { saved } = register.saving();
  await tap('chet');
  await act(async () => saved());
  expect(marks()).toEqual(['absent', 'late', 'late']);
  expect(await kept()).toEqual({ 'register ram monday': { chet: 'late' } });

  // Somebody else has put all marks back as they were.
  await show({ students: roster({ asha: undefined, bina: 'absent', chet: undefined }) });
  expect(marks()).toEqual(['present', 'absent', 'late']);
  await show({ students: roster({ asha: 'absent', bina: 'late', chet: 'absent' }) });
  expect(marks()).toEqual(['absent', 'late', 'late']);
  await show({ students: roster({ asha: 'late', bina: 'absent', chet: 'present' }) });
  expect(marks()).toEqual(['late', 'absent', 'late']);
});

// Three orders of events must end with nothing left over the roster. Asha gets the mark she is
// drawn with anyway, then the roster with Bina's "late" comes before `saved`, and last a
// colleague's marks do. In that last case Asha was sent as "present", but the roster that came
// after `saving` says "absent" and wins.
test('a save that changes nothing, or whose roster is there already, hides nothing that comes later', async () => {
  const { show } = await open({ students: three });
  await act(async () => register.mark('asha', 'present'));
  await act(async () => register.saving().saved());
  await show({ students: roster({ asha: 'late', bina: 'absent', chet: undefined }) });
  expect(marks()).toEqual(['late', 'absent', 'present']);

  await tap('bina');
  const { saved } = register.saving();
  await show({ students: roster({ asha: 'late', bina: 'late', chet: undefined }) });
  await act(async () => saved());
  expect(await kept()).toEqual({});
  await show({ students: roster({ asha: 'late', bina: 'present', chet: 'late' }) });
  expect(marks()).toEqual(['late', 'present', 'late']);

  // Somebody else has changed two marks while the answer was on its way.
  await tap('asha');
  const slow = register.saving();
  await show({ students: roster({ asha: 'absent', bina: 'late', chet: 'late' }) });
  await act(async () => slow.saved());
  expect(marks()).toEqual(['absent', 'late', 'late']);
});

// `saved` comes after the register was left and opened again, so it has to reach marks that are
// set aside by then. It settles Asha, who is as she was sent. Chet went out as "absent" but was
// left behind as "late", so he stays, and of two marks left behind one remains.
test('what is marked while a save is on its way is no part of it, also when the register is left at once', async () => {
  const { unmount } = await open({ students: three, day: 'saturday' });
  await tap('asha');
  await tap('chet');
  const { saved } = register.saving();
  await tap('chet');
  await unmount();
  await open({ students: three, day: 'saturday' });
  expect(screen.getByText('0 unsaved; 2 left behind')).toBeTruthy();
  await tap('bina');
  await act(async () => saved());
  await settled();
  expect(screen.getByText('1 unsaved; 1 left behind')).toBeTruthy();
  expect(await kept()).toEqual({ 'register ram saturday': { bina: 'late' } });
  await userEvent.press(screen.getByText(/left behind/));
  expect(marks()).toEqual(['absent', 'late', 'late']);
});

test('marks outlive a killed app and an ended sign-in, for the same person and register alone', async () => {
  const first = await open({ students: three });
  await tap('asha');
  // First the system closes the app without a word. Then somebody closes it from the list of recent apps, where it is in the background.
  restart();
  const second = await open({ students: three });
  expect(marks()).toEqual(['absent', 'absent', 'present']);
  // Unmounting while the app is in the background doesn't count as leaving, so Asha's mark stays
  // in use. At the end of the test the app is active again, and the same unmount sets the mark
  // aside.
  AppState.currentState = 'background';
  await first.unmount();
  await second.unmount();
  AppState.currentState = 'active';

  for (const other of [{ owner: 'sita' }, { day: 'tuesday' }]) {
    await open({ students: three, ...other });
    expect(marks()).toEqual(['present', 'absent', 'present']);
  }
  const again = await open({ students: three });
  expect(marks()).toEqual(['absent', 'absent', 'present']);
  // The empty owner in between is no way of leaving either: when the same person is back, the mark
  // still lies over the roster.
  nextSignIn();
  await again.show({ students: three, owner: '' });
  await again.show({ students: three });
  expect(marks()).toEqual(['absent', 'absent', 'present']);

  await again.unmount();
  expect(await kept()).toEqual({});
});

/** Begins a save that finds the marks `now` at the server. `isFree` tells whether it may go on. */
const goesOver = (now: Record<string, Mark | undefined>) => {
  const sent = register.saving();
  return { isFree: !sent.isOvertaken(roster(now)), saved: sent.saved };
};

// Bina's "late" was given over "absent", and this is kept with the mark. After the restart the
// roster has "present", so the save must stop: it would replace a mark that the teacher had not
// seen when she tapped. Her "late" is then set aside and the colleague's mark is shown. Bringing
// it back gives it over "present", so the same server marks no longer stop a save.
test('a mark knows what it was given over, also after a restart and when it was left behind', async () => {
  const before = { asha: undefined, bina: 'absent', chet: undefined } as const;
  const day = 'a day with a colleague';
  await open({ students: roster(before), day });
  await tap('bina');
  restart();
  await open({ students: roster({ ...before, bina: 'present' }), day });
  expect(marks()).toEqual(['present', 'late', 'present']);
  await act(async () => expect(goesOver({ ...before, bina: 'present' }).isFree).toBe(false));
  expect(marks()).toEqual(['present', 'present', 'present']);
  // The teacher knows of the colleague's mark now. If she brings her own back, the next save may replace the colleague's.
  await userEvent.press(screen.getByText('0 unsaved; 1 left behind'));
  await act(async () => expect(goesOver({ ...before, bina: 'present' }).isFree).toBe(true));
});

// The save sends "absent" for Asha, and a tap makes it "late" before the answer is lost. The
// server has "absent" later, which differs from what the teacher's mark was given over. It equals
// what she sent, though, and the register must still know that after the restart to let the next
// save through.
test("after a restart, too, the person's own mark whose answer got lost is no change by somebody else", async () => {
  await open({ students: three });
  await tap('asha');
  const sent = register.saving();
  const end = sent.begin();
  await tap('asha');
  await settled();
  await act(async () => {
    sent.unanswered();
    end();
  });
  restart();

  const now = roster({ asha: 'absent', bina: 'absent', chet: 'present' });
  await open({ students: now });
  expect(marks()).toEqual(['late', 'absent', 'present']);
  await act(async () => expect(register.saving().isOvertaken(now)).toBe(false));
});

// Here the roster after the restart still has the old mark, which shows that the lost "absent" was
// never stored. From then on an "absent" is somebody else's. With "late" unsaved, the save must
// stop; with "present", which the roster had anyway, the teacher has nothing to save and it may go
// on. The colleague's mark shows in both cases.
test.each([
  ['the teacher has changed her mind', 'late', 1],
  ['the teacher has taken it back', 'present', 0],
] as const)("a mark that never arrived hides no colleague's after a restart: %s", async (_, then, unsaved) => {
  const before = { asha: 'present', bina: 'absent', chet: 'present' } as const;
  const day = `a day on which a save got lost and ${then}`;
  await open({ students: roster(before), day });
  await act(async () => register.mark('asha', 'absent'));
  const sent = register.saving();
  const end = sent.begin();
  await act(async () => {
    sent.unanswered();
    end();
  });
  await act(async () => register.mark('asha', then));
  restart();

  const { show } = await open({ students: roster(before), day });
  screen.getByText(`${unsaved} unsaved; 0 left behind`);
  // The next day a colleague gives the same mark as the lost one.
  const now = { ...before, asha: 'absent' } as const;
  await show({ students: roster(now), day });
  await act(async () => expect(goesOver(now).isFree).toBe(!unsaved));
  expect(marks()).toEqual(['absent', 'absent', 'present']);
});

// Once a roster has the same mark as the teacher, hers is settled, whoever stored it. If it were
// kept, the third roster would be covered by her old "absent", and the next save would undo the
// correction. `marks` also names students without a mark, with "present" in place of none.
test('a mark that somebody else has stored, too, does not come back over a later correction', async () => {
  const before = { asha: 'present', bina: 'absent', chet: undefined } as const;
  const day = 'a day with a correction';
  const { show } = await open({ students: roster(before), day });
  await tap('asha');
  await show({ students: roster({ ...before, asha: 'absent' }), day });
  await show({ students: roster(before), day });
  expect(marks()).toEqual(['present', 'absent', 'present']);
  expect([...register.saving().marks]).toEqual([
    ['asha', 'present'],
    ['bina', 'absent'],
    ['chet', 'present'],
  ]);
});

// Chet stops the first save although the teacher never touched him, because a save sends a mark
// for each student and would replace his new "late" by "present". What it found is then shown
// under the teacher's later taps: Asha is back at "present" and Bina has gone on to "late".
test('what is marked while a save is on its way lies over what the school has then', async () => {
  const before = { asha: 'present', bina: 'present', chet: 'present' } as const;
  const day = 'a day with a slow save';
  const { show } = await open({ students: roster(before), day });
  await tap('asha');
  await tap('bina');
  const sent = register.saving();
  const end = sent.begin();
  // While the save looks at the server, the teacher taps Asha back to the stored mark, and Bina on to another one.
  for (let round = 0; round < 2; round++) await tap('asha');
  await tap('bina');
  await show({ students: roster(before), day });
  await act(async () => expect(sent.isOvertaken(roster({ ...before, chet: 'late' }))).toBe(true));
  await act(async () => end());
  expect(marks()).toEqual(['present', 'late', 'late']);

  // The second save sends "absent" for Asha, who is tapped on to "present" meanwhile. That is what
  // the last roster has, but no longer what the server has after the save. So it counts as
  // unsaved, while Bina's "late" is settled.
  await act(async () => register.mark('asha', 'absent'));
  const again = register.saving();
  const endAgain = again.begin();
  for (let round = 0; round < 2; round++) await tap('asha');
  await act(async () => expect(again.isOvertaken(roster({ ...before, chet: 'late' }))).toBe(false));
  again.unanswered();
  await act(async () => again.saved());
  await act(async () => endAgain());
  expect(marks()).toEqual(['present', 'late', 'late']);
  expect(screen.getByText('1 unsaved; 0 left behind')).toBeTruthy();
  await act(async () => expect(goesOver({ asha: 'absent', bina: 'late', chet: 'late' }).isFree).toBe(true));
});

test('a tap does not wait for its mark to be written down, and whoever leaves has it written at once', async () => {
  await open({ students: three, day: 'a quick day' });
  jest.mocked(AsyncStorage.setItem).mockClear();
  // Waiting for resolved promises isn't enough to start the write, so it hangs on a timer and a
  // tap is never held up by the storage. Going to the background doesn't wait for that timer. The
  // second mark adds exactly one write, even after two waits.
  await act(async () => {
    register.mark('asha', 'late');
    // This loop lets promises resolve, but no timer ends in it, even on a busy machine.
    for (let turn = 0; turn < 20; turn++) await null;
    expect(AsyncStorage.setItem).not.toHaveBeenCalled();
  });
  hide?.('background');
  await act(async () => {});
  expect(AsyncStorage.setItem).toHaveBeenCalledTimes(1);
  await act(async () => register.mark('asha', 'absent'));
  await settled();
  await settled();
  expect(AsyncStorage.setItem).toHaveBeenCalledTimes(2);
});

// Asha and Chet have no mark, Bina has "absent", so two are unmarked. Then somebody stores
// "present" for Asha. It looks the same as no mark, but it is a change, so it stops the save and
// takes the place of the teacher's "late" for her alone.
test('an unmarked student is none who has the mark that stands for none', async () => {
  await open({ students: three, day: 'a day begun twice' });
  expect(register.unmarked()).toBe(2);
  await act(async () => register.markAll('late'));
  expect(register.unmarked()).toBe(0);
  await act(async () => expect(goesOver({ asha: 'present', bina: 'absent', chet: undefined }).isFree).toBe(false));
  expect(marks()).toEqual(['present', 'late', 'late']);
});

test('a save settles what was marked anew and what a colleague has overruled; the rest lies over what it stored', async () => {
  const first = await open({ students: three, day: 'a day left once' });
  await tap('asha');
  await tap('bina');
  await tap('chet');
  await first.unmount();
  const { show } = await open({ students: three, day: 'a day left once' });
  screen.getByText('0 unsaved; 3 left behind');
  // A new mark replaces the one left behind for the same student. Two taps take Chet to "late", so
  // one is unsaved and two are left. The save settles Chet, while Asha and Bina stay on offer.
  for (let round = 0; round < 2; round++) await tap('chet');
  screen.getByText('1 unsaved; 2 left behind');
  const saved = { asha: 'present', bina: 'absent', chet: 'late' } as const;
  await act(async () => goesOver({ asha: undefined, bina: 'absent', chet: undefined }).saved());
  await show({ students: roster(saved), day: 'a day left once' });
  screen.getByText('0 unsaved; 2 left behind');

  // The office has marked Bina meanwhile, so the teacher's old mark for her can't be brought back.
  await show({ students: roster({ ...saved, bina: 'present' }), day: 'a day left once' });
  await userEvent.press(screen.getByText('0 unsaved; 1 left behind'));
  expect(marks()).toEqual(['absent', 'present', 'late']);
  const now = { ...saved, asha: 'late', bina: 'present' } as const;
  // Asha's mark is set aside by a colleague's this time, not by leaving. The next save that
  // succeeds settles such a mark, so nothing is left to bring back after it.
  await act(async () => expect(goesOver(now).isFree).toBe(false));
  await show({ students: roster(now), day: 'a day left once' });
  screen.getByText('0 unsaved; 1 left behind');
  await act(async () => register.mark('chet', 'absent'));
  await act(async () => goesOver(now).saved());
  screen.getByText('0 unsaved; 0 left behind');
});

// Plays 30 random steps and keeps its own simple account of what the server has, what the teacher
// has seen and which marks are hers. Two rules are checked against it: a save never replaces a
// mark she couldn't know of, and bringing marks back changes no student without an unsaved mark of
// hers.
test.each([1, 2, 3, 5, 8, 13, 21, 54])('two people at one register lose nothing on a bad line (%i)', async (seed) => {
  const pick = chance(seed);
  const students = ['asha', 'bina', 'chet'];
  const anyone = () => students[pick(3)] ?? '';
  const day = `random ${seed}`;
  const steps: string[] = [];
  /** Compares two values. If they differ, the failure shows all steps so far. */
  const check = (actual: unknown, expected: unknown) => expect({ steps, actual }).toEqual({ steps, actual: expected });

  let server: Record<string, Mark | undefined> = { asha: undefined, bina: 'absent', chet: undefined };
  /** The marks of the last save that never arrived. If the office gives the same mark, the app can't tell the two apart. */
  let lost: typeof server = {};
  /** The server's marks that the teacher saw last. */
  const seen = { ...server };
  /** The students with an unsaved mark of the teacher, and those whose mark somebody else has overruled. */
  const [hers, overruled] = [new Set<string>(), new Set<string>()];

  let teacher = await open({ students: roster(server), day });
  // A mark counts as seen when the register has it from the server and also draws it. If the
  // teacher's own mark lies over another one, she hasn't seen what is below.
  function look() {
    for (const id of students)
      if (register.stored.get(id) === (server[id] ?? null) && register.markOf(id) === (server[id] ?? 'present'))
        seen[id] = server[id];
  }
  async function refresh() {
    await teacher.show({ students: roster(server), day });
    look();
  }
  async function tapAnyone() {
    const id = anyone();
    await tap(id);
    look();
    hers.add(id);
    overruled.delete(id);
    steps.push(`${id} is tapped to ${register.markOf(id)}`);
  }
  function markAtOffice() {
    const [id, mark] = [anyone(), CYCLE[pick(3)]];
    if (server[id] === mark) return;
    server = { ...server, [id]: mark };
    steps.push(`the office marks ${id} ${mark}`);
  }
  async function save() {
    const line = ['good', 'answer lost', 'dead'][pick(3)];
    // Both are taken before the office may mark somebody, so that the change falls between the
    // start of the save and its look at the server. `given` is needed later to tell which marks
    // the look has set aside.
    const [given, sent] = [register.touched(), register.saving()];
    const marks = Object.fromEntries(sent.marks) as Record<string, Mark>;
    const end = sent.begin();
    if (pick(2)) markAtOffice();
    let isFree = false;
    await act(async () => {
      isFree = !sent.isOvertaken(roster(server));
    });
    steps.push(`a save, ${isFree ? line : 'overtaken'}`);
    if (isFree) {
      sent.unanswered();
      // The save sends a mark for each student. Where the server's mark is neither the one she saw
      // last nor the one of her lost save, the save has to send that very mark back, or a
      // colleague's work would be gone.
      const unseen = students.filter((id) => ![seen[id], lost[id]].includes(server[id]));
      for (const id of unseen) check([id, marks[id]], [id, server[id]]);
      if (line === 'dead') lost = marks;
      else {
        server = marks;
        Object.assign(seen, marks);
      }
      // Her marks are struck off before the tap that may follow. That tap comes while the answer
      // is on its way, so it is no part of the save and must still count as hers.
      if (line === 'good') for (const id of [...given, ...overruled]) hers.delete(id);
      if (pick(2)) await tapAnyone();
      if (line === 'good') await act(async () => sent.saved());
    } else {
      // Marks that were in use before the look and no longer are have been overruled. They stay in
      // `hers`, since she may still bring them back.
      for (const id of given) if (!register.touched().includes(id)) overruled.add(id);
    }
    await act(async () => end());
    look();
    // On a slow line the new marks come later.
    if (pick(2)) await refresh();
  }
  // Compares the marks from before and after. A student who changes without being in `hers` would
  // mean that a settled mark has come back.
  async function bringBack() {
    const before = students.map(register.markOf);
    await act(async () => register.bringBack());
    overruled.clear();
    steps.push('what was left is brought back');
    check(
      students.filter((id, at) => register.markOf(id) !== before[at] && !hers.has(id)),
      [],
    );
  }
  // Half of the time the memory goes too, so the marks left behind have to come from the storage.
  async function leave() {
    await teacher.unmount();
    if (pick(2)) restart();
    steps.push('the register is left and opened again');
    teacher = await open({ students: roster(server), day });
    await refresh();
  }
  const all = [tapAnyone, tapAnyone, markAtOffice, refresh, save, bringBack, leave];
  for (let step = 0; step < 30; step++) await all[pick(all.length)]?.();
});

let topic: ReturnType<typeof useRegister<{ stored: string }, string>>;
function Topic({ stored }: { stored: string }) {
  const texts = useRegister({
    owner: 'ram',
    key: 'topic',
    data: { stored },
    read: ({ stored }) => [['topic', stored]],
    cycle: [],
    // Tells how a text looks once it has been sent. The register needs it to know its own text
    // again when the server gives it back without the spaces at the ends.
    asSent: (text) => text.trim(),
  });
  useEffect(() => {
    topic = texts;
  });
  return <Text>{`"${useMark(texts, 'topic')}"`}</Text>;
}
// With an empty cycle a kept text is taken as it is, whereas a roster drops a mark that its cycle
// doesn't name. Otherwise a text behaves like a mark: "Fractions" lies over "Revision", and after
// a save a later text from the server shows.
test('texts take part too', async () => {
  await AsyncStorage.setItem('register ram topic', '{"topic":{"mark":"Frac","over":""}}');
  const { rerender } = await render(<Topic stored="" />);
  await settled();
  expect(screen.getByText('"Frac"')).toBeTruthy();
  await act(async () => topic.mark('topic', 'Fractions'));
  await rerender(<Topic stored="Revision" />);
  expect(screen.getByText('"Fractions"')).toBeTruthy();
  await act(async () => topic.mark('topic', ''));
  expect(screen.getByText('""')).toBeTruthy();
  await act(async () => topic.saving().saved());
  await rerender(<Topic stored="" />);
  await rerender(<Topic stored="Decimals" />);
  expect(screen.getByText('"Decimals"')).toBeTruthy();
});

// "Fractions " goes out with a space at its end and comes back as "Fractions". Since the two count
// as the same, a further edit may be saved over it. "Decimals" was never sent from here, so it
// stops the save and is shown.
test('what went out without an answer is no change by somebody else, however the server writes it', async () => {
  const { rerender } = await render(<Topic stored="" />);
  await settled();
  await act(async () => topic.mark('topic', 'Fractions '));
  await act(async () => {
    const sent = topic.saving();
    const end = sent.begin();
    expect(sent.isOvertaken({ stored: '' })).toBe(false);
    sent.unanswered();
    end();
  });
  await rerender(<Topic stored="Fractions" />);
  await act(async () => topic.mark('topic', 'Fractions, again'));
  await act(async () => expect(topic.saving().isOvertaken({ stored: 'Fractions' })).toBe(false));
  await act(async () => expect(topic.saving().isOvertaken({ stored: 'Decimals' })).toBe(true));
  screen.getByText('"Decimals"');
});

// The first text isn't JSON at all. The others can be parsed but hold no usable mark: the wrong
// kind of value, or a mark outside the cycle. The register must open as if nothing were kept, and
// the next tap must replace the damaged record.
test.each(['{"asha":', 'null', '[1]', '{"asha":{"mark":"gone"},"bina":7}', '"late"'])(
  'the damaged record %s is ignored',
  async (text) => {
    await AsyncStorage.setItem('register ram monday', text);
    await open({ students: three });
    expect(marks()).toEqual(['present', 'absent', 'present']);
    await tap('asha');
    expect(await kept()).toEqual({ 'register ram monday': { asha: 'absent' } });
  },
);

test('what is done before the kept marks are back counts more than they do', async () => {
  const late = { mark: 'late', over: null };
  const record = JSON.stringify({ asha: late, chet: late });
  await AsyncStorage.setItem('register ram monday', record);
  let answer = () => {};
  // Has to be in place before `render`, because opening the register reads the record. The read
  // then hangs until the test calls `answer`, which leaves time to mark Asha first.
  jest.mocked(AsyncStorage.getItem).mockReturnValueOnce(new Promise((done) => (answer = () => done(record))));
  await render(<Screen students={three} />);
  await act(async () => register.mark('asha', 'absent'));
  await settled();
  jest.mocked(AsyncStorage.setItem).mockClear();
  // Now the two sets are joined student by student. Asha has a newer mark, so her kept "late" is
  // ignored, while Chet's is taken over.
  answer();
  await settled();
  // The system may close the app at any time, so the phone never holds less than all marks.
  for (const [, text] of jest.mocked(AsyncStorage.setItem).mock.calls) expect(text).toContain('chet');
  expect(marks()).toEqual(['absent', 'absent', 'late']);
  expect(await kept()).toEqual({ 'register ram monday': { asha: 'absent', chet: 'late' } });
});
