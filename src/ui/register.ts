import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { privateStore } from '@/platform/privateStore';
import { makeQueue } from './turns';

type Marks<Mark> = Record<string, Mark>;
type Roster<Mark> = ReadonlyMap<string, Mark>;

const queue = makeQueue();
/** One after the other, so that a register opened again never reads what is about to be removed. */
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep the marks:', error));

function parse(text: string | null): object {
  try {
    return JSON.parse(text ?? '') ?? {};
  } catch {
    return {};
  }
}
const filtered = <Mark>(marks: Marks<Mark>, test: (id: string, mark: Mark) => boolean) =>
  Object.fromEntries(Object.entries(marks).filter(([id, mark]) => test(id, mark)));

const write = (address: string, marks: object) =>
  Object.keys(marks).length ? privateStore.setItem(address, JSON.stringify(marks)) : privateStore.removeItem(address);

/** What was left unsaved, by address. It doesn't come back by itself, but a wrong touch on the back button is no loss. */
const leftBehind = createStore<Record<string, object>>(() => ({}));

/** The marks that the user has set and the server has not stored yet, in memory and under `address` on the phone. */
function openBook<Mark extends string>(owner: string | null | undefined, key: string, cycle: readonly Mark[]) {
  const address = owner && key ? `register ${owner} ${key}` : '';
  const own = createStore<Marks<Mark>>(() => ({}));
  let roster: Roster<Mark> = new Map();
  /** What went out last and, once the server has stored it, the roster that it went over. */
  let sent: { marks: Roster<Mark>; over?: Roster<Mark> } | undefined;
  let waiting = false;
  let emptied = false;
  let closed = false;

  /** The marks that the server does not have. */
  const changes = (stored = roster) =>
    filtered(own.getState(), (id, mark) => mark !== (sent?.over ? sent.marks : stored).get(id));
  function replace(marks: Marks<Mark>) {
    own.setState(marks, true);
    if (!address || waiting) return;
    waiting = true;
    inTurn(() => {
      waiting = false;
      return write(address, sent?.over ? changes() : own.getState());
    });
  }
  /** A roster that was on its way before the save shows nothing of it: the marks stay until one does. */
  function settle() {
    const { marks, over } = sent ?? {};
    if (!marks || !over || [...marks.keys()].every((id) => roster.get(id) === over.get(id))) return;
    sent = undefined;
    replace(filtered(own.getState(), (id, mark) => mark !== marks.get(id)));
  }
  const set = (marks: Marks<Mark>) => replace({ ...own.getState(), ...marks });
  const left = () => ({ ...leftBehind.getState()[address] }) as Marks<Mark>;
  function leaveBehind(marks: Marks<Mark>) {
    if (!address) return;
    leftBehind.setState({ [address]: marks });
    inTurn(() => write(`left ${address}`, marks));
  }

  return {
    owner,
    key,
    own,
    set,
    changes,
    left,
    isSaved: () => sent?.over !== undefined,
    bringBack() {
      set({ ...left(), ...own.getState() });
      leaveBehind({});
    },
    restore() {
      closed = false;
      if (!address) return;
      const fits = (_: string, mark: Mark) => (cycle.length ? cycle.includes(mark) : typeof mark === 'string');
      const kept = async (name: string) => filtered(parse(await privateStore.getItem(name)) as Marks<Mark>, fits);
      inTurn(async () => {
        const [marks, behind] = [await kept(address), await kept(`left ${address}`)];
        if (!emptied) own.setState({ ...marks, ...own.getState() });
        if (!leftBehind.getState()[address]) leftBehind.setState({ [address]: behind });
      });
    },
    unmark: (ids: readonly string[]) => replace(filtered(own.getState(), (id) => !ids.includes(id))),
    reset() {
      emptied = true;
      sent = undefined;
      replace({});
      leaveBehind({});
    },
    leave() {
      closed = true;
      if (!address) return;
      inTurn(() => {
        leaveBehind({ ...left(), ...changes() });
        own.setState({}, true);
        return write(address, {});
      });
    },

    arrived(next: Roster<Mark>) {
      roster = next;
      settle();
    },
    saving(shown: Roster<Mark>) {
      const [behind, earlier] = [left(), sent?.marks];
      const marks: Roster<Mark> = new Map([...shown].map(([id, stored]) => [id, own.getState()[id] ?? stored]));
      let over = shown;
      sent = { marks };
      return {
        isOvertaken(latest: Roster<Mark>) {
          over = latest;
          const isNews = (id: string) => {
            const now = latest.get(id);
            return now !== undefined && ![shown, marks, earlier].some((known) => known?.get(id) === now);
          };
          const found = [...shown.keys()].some(isNews);
          if (found && !closed) {
            leaveBehind({ ...left(), ...filtered(own.getState(), isNews) });
            replace(filtered(own.getState(), (id) => !isNews(id)));
          }
          return found;
        },
        saved(refused: ReadonlySet<string> = new Set()) {
          const isStored = (id: string, mark: Mark) => mark === behind[id] || mark === marks.get(id);
          inTurn(() => leaveBehind(filtered(left(), (id, mark) => refused.has(id) || !isStored(id, mark))));
          if (closed) return;
          const now = [...marks].map(([id, mark]) => [id, refused.has(id) ? (over.get(id) ?? mark) : mark] as const);
          sent = { marks: new Map(now), over };
          set({});
          settle();
        },
      };
    },
  };
}

type RegisterOptions<Data, Mark extends string> = {
  /** The id of the signed-in user: nobody else gets the marks back. */
  owner: string | null | undefined;
  /** What is marked, such as year, day, class, section and period. While it is empty, the last one that was known stays. */
  key: string;
  /** The server's answer. */
  data: Data | null | undefined;
  /** What an answer holds: each student's id, and the mark that the server has or the one that stands for none. */
  read: (data: Data) => Iterable<readonly [id: string, mark: Mark]>;
  /** The marks in the order in which taps go through them; none for texts that are typed. */
  cycle: readonly Mark[];
};

/**
 * The marks of a register. Those of the user lie over the stored ones, which may come again at any time. They outlive a reload and a
 * killed app, and end with a save, with another `key` and when the user leaves the screen: then `bringBack` gets them again.
 *
 * Rows read their mark with `useMark` and sums come from `useCounts`, so that a tap draws its own row and not the list. `markOf` is
 * for handlers.
 */
export function useRegister<Data, Mark extends string>(options: RegisterOptions<Data, Mark>) {
  const { owner, key, data, read, cycle } = options;
  const [held, hold] = useState(() => openBook(owner, key, cycle));
  const book = held.owner === owner && (!key || held.key === key) ? held : openBook(owner, key, cycle);
  if (book !== held) hold(book);
  const stored: Roster<Mark> = new Map(data && read(data));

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
    /** Shows the stored marks of these students again. */
    unmark: book.unmark,
    reset: book.reset,
    bringBack: book.bringBack,
    isSaved: book.isSaved,
    /** Whether the user has given any mark, be it the one that stood there. */
    isTouched: () => Object.keys(book.own.getState()).length > 0,
    unsaved: () => Object.keys(book.changes(stored)).filter((id) => stored.has(id)).length,
    left: () => Object.entries(book.left()).filter(([id, mark]) => stored.has(id) && mark !== markOf(id)).length,

    /** Notes what is on the screen, before it is sent. `saveRegister` does the rest. */
    saving() {
      const sent = book.saving(stored);
      return {
        /** Whether somebody else has stored marks since. Those show from now on, and the user's can be brought back. */
        isOvertaken: (latest: Data) => sent.isOvertaken(new Map(read(latest))),
        /** For when the server has stored what went out, all but the marks of those whom it refused. */
        saved: sent.saved,
      };
    },
  };
}

export type Register<Mark extends string> = Omit<ReturnType<typeof useRegister<unknown, Mark>>, 'saving'>;
/** A register on its way to the server, and one that can go there. */
export type Saved<Data> = { isOvertaken: (latest: Data) => boolean; saved: (refused?: ReadonlySet<string>) => void };
export type Saving<Data> = { saving: () => Saved<Data> };

export const useMark = <Mark extends string>({ own, stored, cycle }: Register<Mark>, id: string) =>
  useStore(own, (marks) => marks[id]) ?? stored.get(id) ?? (cycle[0] as Mark);

/** How many students have each mark; one outside the cycle is only there when somebody has it. */
export const useCounts = <Mark extends string>({ own, stored, cycle }: Register<Mark>) =>
  useStore(
    own,
    useShallow((marks) => {
      const counts = Object.fromEntries(cycle.map((mark) => [mark, 0])) as Record<Mark, number>;
      for (const [id, mark] of stored) {
        const current = marks[id] ?? mark;
        counts[current] = (counts[current] ?? 0) + 1;
      }
      return counts;
    }),
  );

/** How many changes the server does not have yet, how many were left behind, and whether the register has just been saved. */
export const useDraft = ({ own, unsaved, left, isSaved }: Draft) => ({
  unsaved: useStore(own, unsaved),
  left: useStore(leftBehind, left),
  isSaved: useStore(own, isSaved),
});
export type Draft = {
  own: Omit<StoreApi<unknown>, 'setState'>;
  unsaved: () => number;
  left: () => number;
  isSaved: () => boolean;
  bringBack: () => void;
};
