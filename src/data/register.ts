import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { privateStore } from '@/platform/privateStore';
import type { RowsRef } from '@/platform/Rows';
import { makeQueue } from '@/platform/turns';
import {
  answered,
  type Book,
  began,
  broughtBack,
  changedByOthers,
  ended,
  type Given,
  givenTo,
  isOffered,
  type Kept,
  left,
  looked,
  marked,
  NEW_BOOK,
  type Roster,
  reopened,
  reset,
  saved,
  toKeep,
  unanswered,
  withNewer,
} from './marks';
import { signInNumber, stands } from './signIn';

type Marks<Mark> = Book<Mark>['given'];

const queue = makeQueue();
/** Reads and writes one after the other, so that the phone keeps the last marks and not the ones before. */
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep the marks:', error));

/** The books that are not written to the phone yet, by address. A tap doesn't wait for that: it would feel slow. */
const unwritten = new Map<string, () => Book<unknown>>();
function write() {
  for (const [address, latest] of unwritten)
    inTurn(() => {
      const text = JSON.stringify(toKeep(latest()));
      return text === '{}' ? privateStore.removeItem(address) : privateStore.setItem(address, text);
    });
  unwritten.clear();
}
// The system may close an app in the background without telling it.
AppState.addEventListener('change', write);

/** The marks that were kept on the phone, as far as they can be read. */
function parse<Mark extends string>(text: string | null, cycle: readonly Mark[]): Kept<Mark> {
  const fits = (one: Given<Mark> | null) =>
    cycle.length ? cycle.includes(one?.mark as Mark) : typeof one?.mark === 'string';
  try {
    return Object.fromEntries(Object.entries<Given<Mark>>(JSON.parse(text ?? '') ?? {}).filter(([, one]) => fits(one)));
  } catch {
    return {};
  }
}

/** The book of a register, for all screens that show it. The phone keeps the user's marks under `address`. */
function makeBook<Mark extends string>(address: string, cycle: readonly Mark[]) {
  const store = createStore<Book<Mark>>(() => NEW_BOOK);
  /** Lets an event change the book. */
  function change(event: (book: Book<Mark>) => Book<Mark>) {
    const before = store.getState();
    const after = event(before);
    store.setState(after, true);
    if (!address || (after.given === before.given && after.lost === before.lost)) return;
    if (!unwritten.size) setTimeout(write, 20);
    unwritten.set(address, store.getState);
  }
  if (address)
    inTurn(async () => {
      const kept = parse(await privateStore.getItem(address), cycle);
      change((book) => reopened(book, kept));
    });

  /** How many screens and saves have the register open. */
  let openings = 0;
  /** Opens the register, and gives the function that closes it. */
  function open() {
    const signIn = signInNumber();
    openings += 1;
    return () => {
      openings -= 1;
      // When the system closes the app or the sign-in runs out, the user has not decided to leave.
      if (!openings && stands(signIn) && AppState.currentState !== 'background') change(left);
      write();
    };
  }
  /** The user's marks, for rows to draw. */
  const own: Omit<StoreApi<Marks<Mark>>, 'setState'> = {
    getState: () => store.getState().given,
    getInitialState: () => store.getInitialState().given,
    subscribe: (listener) => store.subscribe((after, before) => listener(after.given, before.given)),
  };
  /** The students to whose rows the list must scroll. */
  const sought = createStore<readonly string[]>(() => []);
  return { store, change, open, own, sought };
}
type SharedBook<Mark extends string> = ReturnType<typeof makeBook<Mark>>;

/** All books by address. A register that is opened again finds its old book, even while a save is on its way. */
export const books = new Map<string, unknown>();
function bookOf<Mark extends string>(owner: string | null | undefined, key: string, cycle: readonly Mark[]) {
  const address = owner && key ? `register ${owner} ${key}` : '';
  const book = (books.get(address) as SharedBook<Mark> | undefined) ?? makeBook(address, cycle);
  if (address) books.set(address, book);
  return { ...book, owner, key };
}

type RegisterOptions<Data, Mark extends string> = {
  /** The id of the signed-in user. Nobody else gets the unsaved marks back. */
  owner: string | null | undefined;
  /** What is marked, such as the year, day, class, section and period. While it is empty, the register from before stays. */
  key: string;
  /** The server's answer. */
  data: Data | null | undefined;
  /** Reads an answer: the id of each student, with the stored mark or null. */
  read: (data: Data) => Iterable<readonly [id: string, mark: Mark | null]>;
  /** The marks in the order in which taps go through them. It is empty for texts that are typed. */
  cycle: readonly Mark[];
  /** The mark that is shown and saved for a student without one. By default it is the first mark of the cycle. */
  none?: Mark;
  /** Gives a mark as the server stores it, such as "7.5" for a typed "7,50". If it gives undefined, nothing is sent for that student. */
  asSent?: (mark: Mark, id: string, markOf: (id: string) => Mark) => Mark | undefined;
};

const asItStands = <Mark>(mark: Mark) => mark;

/** Counts only when the marks have changed, however many parts of the screen show the numbers. */
function counted<Mark, Sum>(count: (marks: Marks<Mark>) => Sum) {
  let last: { marks: Marks<Mark>; sum: Sum } | undefined;
  return (marks: Marks<Mark>) => {
    if (last?.marks !== marks) last = { marks, sum: count(marks) };
    return last.sum;
  };
}

/**
 * The marks of a register. The user's marks show in place of the stored ones until a save, also after a restart of the app. When the
 * user leaves the screen or turns to another `key`, they are hidden, and `bringBack` shows them again. `marks.ts` has all the rules.
 *
 * Rows read their mark with `useMark` and sums come from `useCounts`, so that a tap redraws one row and not the list. `markOf` is for
 * handlers. `saveRegister` of `useRoster` sends the marks.
 */
export function useRegister<Data, Mark extends string>(options: RegisterOptions<Data, Mark>) {
  const { owner, key, data, read, cycle, asSent = asItStands } = options;
  const none = options.none ?? (cycle[0] as Mark);
  const [last, setLast] = useState(() => bookOf(owner, key, cycle));
  const book = last.owner === owner && (!key || last.key === key) ? last : bookOf(owner, key, cycle);
  if (book !== last) setLast(book);
  const { store, change, own, sought } = book;

  // A save may have learnt newer marks since this answer came.
  const since = useStore(store, (now) => (now.since?.answer === data ? now.since : undefined));
  const answer: Roster<Mark> = new Map(data && read(data));
  const stored = since ? withNewer(answer, since.stored) : answer;

  useEffect(() => book.open(), [book]);
  // The book must get this answer before a save can end, since the save then knows newer marks.
  useLayoutEffect(() => {
    if (data) change((now) => answered(now, data, stored));
  });

  const markOf = (id: string) => givenTo(own.getState(), id) ?? stored.get(id) ?? none;
  const mark = (id: string, value: Mark) => change((now) => marked(now, { [id]: value }));
  /** How the server would store one of the user's marks. A typed "7,50" is no change where the server has "7.5". */
  const sentOf = (id: string, { mark }: Given<Mark>) =>
    asSent(mark, id, (one) => (one === id ? mark : markOf(one))) ?? mark;
  const draftIn = counted((marks: Marks<Mark>) => {
    const all = Object.entries(marks);
    return {
      unsaved: all.filter(([id, one]) => !one.aside && stored.has(id) && sentOf(id, one) !== stored.get(id)).length,
      left: all.filter(([id, one]) => isOffered(one, stored.get(id)) && sentOf(id, one) !== (stored.get(id) ?? none))
        .length,
      unmarked: [...stored].filter(([id, mark]) => mark === null && givenTo(marks, id) === undefined).length,
    };
  });
  function saving(isDeletion = false): RegisterSave<Data, Mark> {
    const pressed = store.getState();
    const markOf = (id: string) => givenTo(pressed.given, id) ?? pressed.stored.get(id) ?? none;
    const marks: Roster<Mark> = new Map(
      [...pressed.stored.keys()].flatMap((id) => {
        const mark = isDeletion ? null : asSent(markOf(id), id, markOf);
        return mark === undefined ? [] : [[id, mark] as const];
      }),
    );
    const save = { marks, pressed };
    return {
      marks,
      begin() {
        const close = book.open();
        change(began);
        return () => {
          change(ended);
          close();
        };
      },
      isOvertaken(latest) {
        const found = new Map(read(latest));
        const others = changedByOthers(save, found);
        change((now) => looked(now, found, others));
        sought.setState([...others], true);
        return others.size > 0;
      },
      unanswered: (id) => change((now) => unanswered(now, save, id)),
      isStored(latest, id) {
        const found = new Map(read(latest));
        return (id ? [id] : [...marks.keys()]).every((one) => found.get(one) === marks.get(one));
      },
      saved: (refused) => change((now) => saved(now, save, refused)),
    };
  }
  return {
    own,
    sought,
    stored,
    cycle,
    none,
    markOf,
    mark,
    /** Gives the student the next mark of the cycle. The first tap on a student without a mark gives the second mark. */
    next(id: string) {
      const current = cycle.indexOf(givenTo(own.getState(), id) ?? stored.get(id) ?? (cycle[0] as Mark));
      mark(id, cycle[(current + 1) % cycle.length] as Mark);
    },
    markAll: (value: Mark) =>
      change((now) => marked(now, Object.fromEntries([...stored.keys()].map((id) => [id, value])))),
    /** Scrolls to the first row with one of these ids. */
    seek: (ids: readonly string[]) => sought.setState([...ids], true),
    reset: () => change(reset),
    bringBack: () => change((now) => broughtBack(now, (id, one) => sentOf(id, one) !== stored.get(id))),
    isSaved: () => since?.isSaved === true,
    /** Whether a save is on its way. It tells its outcome, also when the screen shows another register by then. */
    isSaving: () => store.getState().isSaving,
    unsaved: () => draftIn(own.getState()).unsaved,
    left: () => draftIn(own.getState()).left,
    /** How many students have no mark, neither from the user nor at the server. */
    unmarked: () => draftIn(own.getState()).unmarked,
    /** How many students have each mark. One outside the cycle is only included if somebody has it. */
    countsIn: counted((marks: Marks<Mark>) => {
      const counts = Object.fromEntries(cycle.map((mark) => [mark, 0])) as Record<Mark, number>;
      for (const [id, mark] of stored) {
        const current = givenTo(marks, id) ?? mark ?? none;
        counts[current] = (counts[current] ?? 0) + 1;
      }
      return counts;
    }),
    /** The ids of the user's unsaved marks. */
    touched: () => Object.keys(own.getState()).filter((id) => givenTo(own.getState(), id) !== undefined),
    saving,
  };
}

export type Register<Mark extends string> = Omit<ReturnType<typeof useRegister<unknown, Mark>>, 'saving'>;
/** One save of a register, or the deletion of all its marks, as it was at the press on the button. */
export type RegisterSave<Data, Mark = string> = {
  /** What is sent for each student. */
  marks: Roster<Mark>;
  /** Begins the save, and gives the function that ends it. Marks that are given in between are not part of the save. */
  begin: () => () => void;
  /**
   * Whether somebody else has stored marks since the user gave theirs. The new marks show from now on, and the user's can be brought
   * back until the next save.
   */
  isOvertaken: (latest: Data) => boolean;
  /** No answer has come, for one student or for all: the marks may have arrived, or may do so later. */
  unanswered: (id?: string) => void;
  /** Whether the server has what was sent, for one student or for all. */
  isStored: (latest: Data, id?: string) => boolean;
  /** The server has stored everything except for the students whose marks it has refused. */
  saved: (refused?: ReadonlySet<string>) => void;
};
export type Savable<Data, Mark = string> = { saving: (isDeletion?: boolean) => RegisterSave<Data, Mark> };

export const useMark = <Mark extends string>({ own, stored, none }: Register<Mark>, id: string) =>
  useStore(own, (marks) => givenTo(marks, id)) ?? stored.get(id) ?? none;

/** How many students have each mark. */
export const useCounts = <Mark extends string>({ own, countsIn }: Register<Mark>) =>
  useStore(own, useShallow(countsIn));

/** How many marks are unsaved, left behind or missing, and whether the register has just been saved. */
export const useDraft = ({ own, unsaved, left, unmarked, isSaved }: Draft) => ({
  unsaved: useStore(own, unsaved),
  left: useStore(own, left),
  unmarked: useStore(own, unmarked),
  isSaved: useStore(own, isSaved),
});
export type Draft = {
  own: Omit<StoreApi<unknown>, 'setState'>;
  sought: Pick<StoreApi<readonly string[]>, 'subscribe'>;
  unsaved: () => number;
  left: () => number;
  unmarked: () => number;
  isSaved: () => boolean;
  isSaving: () => boolean;
  bringBack: () => void;
};

/** Gives the `ref` for a register's list, which then scrolls to the row that `seek` names. A cell's id in a grid ends with its row's id. */
export function useRowsInSight<Row>(
  { sought }: Pick<Draft, 'sought'>,
  rows: readonly Row[],
  idOf: (row: Row) => string,
) {
  const list = useRef<RowsRef<Row>>(null);
  const show = useEffectEvent(async (ids: readonly string[]) => {
    const index = rows.findIndex((row) => ids.some((id) => ` ${id}`.endsWith(` ${idOf(row)}`)));
    if (index >= 0) await list.current?.scrollToIndex({ index, animated: true, viewPosition: 0.3 });
  });
  // A list that isn't laid out yet can't scroll.
  useEffect(() => sought.subscribe((ids) => void show(ids).catch(() => {})), [sought]);
  return list;
}
