import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';

type Marks<Mark> = Record<string, Mark>;
type Roster<Mark> = ReadonlyMap<string, Mark>;

let turn: Promise<unknown> = Promise.resolve();
/** One after the other, so that a register opened again never reads what is about to be removed. */
const inTurn = (work: () => Promise<unknown>) => {
  turn = turn.then(work).catch((error) => console.warn('Could not keep the marks:', error));
};

function read(text: string | null): object {
  try {
    return JSON.parse(text ?? '') ?? {};
  } catch {
    return {};
  }
}

const without = <Mark>(marks: Marks<Mark>, others: Marks<Mark> = {}) =>
  Object.fromEntries(Object.entries(marks).filter(([id, mark]) => others[id] !== mark));

const write = (address: string, marks: object) =>
  Object.keys(marks).length ? AsyncStorage.setItem(address, JSON.stringify(marks)) : AsyncStorage.removeItem(address);

/** What was left unsaved, by address. It doesn't come back by itself, but a wrong touch on the back button is no loss. */
const leftBehind = createStore<Record<string, object>>(() => ({}));

/** The marks that the user has set and the server has not stored yet, in memory and under `address` on the phone. */
function openBook<Mark extends string>(owner: string | null | undefined, key: string, cycle: readonly Mark[]) {
  const address = owner && key ? `register ${owner} ${key}` : '';
  const own = createStore<Marks<Mark>>(() => ({}));
  let roster: Roster<Mark> = new Map();
  let saved: { marks: Marks<Mark>; changes: [string, Mark][] } | undefined;
  let waiting = false;
  let emptied = false;

  const unsaved = () => without(own.getState(), saved?.marks);
  /** The unsaved marks that differ from the stored ones. */
  const changes = (stored = roster) =>
    Object.fromEntries(Object.entries(unsaved()).filter(([id, mark]) => stored.get(id) !== mark));
  const left = () => ({ ...leftBehind.getState()[address] }) as Marks<Mark>;
  function leaveBehind(marks: Marks<Mark>) {
    if (!address) return;
    leftBehind.setState({ [address]: marks });
    inTurn(() => write(`left ${address}`, marks));
  }

  function keep() {
    if (!address || waiting) return;
    waiting = true;
    inTurn(() => {
      waiting = false;
      return write(address, unsaved());
    });
  }
  /** A roster that was on its way before the save shows nothing of it: the marks stay until one does. */
  function settle() {
    if (!saved || (saved.changes.length && !saved.changes.some(([id, mark]) => roster.get(id) === mark))) return;
    own.setState(without(own.getState(), saved.marks), true);
    saved = undefined;
  }

  function set(marks: Marks<Mark>) {
    own.setState(marks);
    keep();
  }
  function reset(behind: Marks<Mark> = {}) {
    emptied = true;
    saved = undefined;
    own.setState({}, true);
    keep();
    leaveBehind(behind);
  }

  return {
    owner,
    key,
    own,
    left,
    changes,
    set,
    reset: () => reset(),
    leave: () => reset({ ...left(), ...changes() }),
    bringBack() {
      set({ ...left(), ...own.getState() });
      leaveBehind({});
    },
    restore() {
      if (!address) return;
      const fits = ([, mark]: [string, Mark]) => (cycle.length ? cycle.includes(mark) : typeof mark === 'string');
      const kept = async (name: string): Promise<Marks<Mark>> =>
        Object.fromEntries(Object.entries(read(await AsyncStorage.getItem(name))).filter(fits));
      inTurn(async () => {
        const [marks, behind] = [await kept(address), await kept(`left ${address}`)];
        if (!emptied) own.setState({ ...marks, ...own.getState() });
        if (!leftBehind.getState()[address]) leftBehind.setState({ [address]: behind });
      });
    },
    arrived(next: Roster<Mark>) {
      roster = next;
      settle();
    },
    saving() {
      const marks = own.getState();
      const changes = Object.entries(marks).filter(([id, mark]) => roster.has(id) && roster.get(id) !== mark);
      return () => {
        saved = { marks, changes };
        set({});
        leaveBehind({});
        settle();
      };
    },
  };
}

type RegisterOptions<Student, Mark extends string> = {
  /** The id of the signed-in user: nobody else gets the marks back. */
  owner: string | null | undefined;
  /** What is marked, such as year, day, class, section and period. While it is empty, the last one that was known stays. */
  key: string;
  students: readonly Student[] | null | undefined;
  /** A student's id and the mark that the server has, or the one that stands for none. */
  read: (student: Student) => readonly [id: string, mark: Mark];
  /** The marks in the order in which taps go through them; none for texts that are typed. */
  cycle: readonly Mark[];
};

/**
 * The marks of a register. Those of the user lie over the stored ones, which may come again at any time. They outlive a reload and a
 * killed app, and end with a save, with another `key` and when the user leaves the screen: then `bringBack` gets them again.
 *
 * Rows read their mark with `useMark` and sums come from `useCounts`, so that a tap draws its own row and not the list. `markOf` is
 * for handlers. Before a save is sent, `saving()` notes what goes out; what it returns is called once the server has stored it.
 */
export function useRegister<Student, Mark extends string>(options: RegisterOptions<Student, Mark>) {
  const { owner, key, students, cycle } = options;
  const [held, hold] = useState(() => openBook(owner, key, cycle));
  const book = held.owner === owner && (!key || held.key === key) ? held : openBook(owner, key, cycle);
  if (book !== held) hold(book);
  const stored: Roster<Mark> = new Map(students?.map(options.read));

  const signedIn = useRef(owner);
  useLayoutEffect(() => {
    signedIn.current = owner;
  }, [owner]);
  useEffect(() => {
    book.restore();
    // The system closing the app and a sign-in that ran out are no decision to drop anything.
    return () => {
      if (signedIn.current === book.owner && AppState.currentState !== 'background') book.leave();
    };
  }, [book]);
  useEffect(() => book.arrived(stored));

  const markOf = (id: string) => book.own.getState()[id] ?? stored.get(id) ?? (cycle[0] as Mark);
  const mark = (id: string, value: Mark) => book.set({ [id]: value });
  return {
    own: book.own,
    stored,
    cycle,
    markOf,
    mark,
    next: (id: string) => mark(id, cycle[(cycle.indexOf(markOf(id)) + 1) % cycle.length] as Mark),
    markAll: (value: Mark) => book.set(Object.fromEntries([...stored.keys()].map((id) => [id, value]))),
    touched: (id: string) => id in book.own.getState(),
    saving: book.saving,
    reset: book.reset,
    bringBack: book.bringBack,
    unsaved: () => Object.keys(book.changes(stored)).length,
    left: () => Object.keys(book.left()).length,
  };
}

export type Register<Mark extends string> = ReturnType<typeof useRegister<unknown, Mark>>;

export const useMark = <Mark extends string>({ own, stored, cycle }: Register<Mark>, id: string) =>
  useStore(own, (marks) => marks[id]) ?? stored.get(id) ?? (cycle[0] as Mark);

/** How many students have each mark. */
export const useCounts = <Mark extends string>({ own, stored, cycle }: Register<Mark>) =>
  useStore(
    own,
    useShallow((marks) => {
      const counts = Object.fromEntries(cycle.map((mark) => [mark, 0])) as Record<Mark, number>;
      for (const [id, mark] of stored) counts[marks[id] ?? mark]++;
      return counts;
    }),
  );

/** How many changes the server does not have yet, and how many were left behind when the register was open before. */
export const useDraft = ({ own, unsaved, left }: Draft) => ({
  unsaved: useStore(own, unsaved),
  left: useStore(leftBehind, left),
});
export type Draft = {
  own: Omit<StoreApi<unknown>, 'setState'>;
  unsaved: () => number;
  left: () => number;
  bringBack: () => void;
};
