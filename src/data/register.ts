import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { privateStore } from '@/platform/privateStore';
import type { RowsRef } from '@/platform/Rows';
import { makeQueue } from '@/platform/turns';
import { signInNumber, stands } from './signIn';

/** What the user has given a row, and what the server had then: null for none. */
type Given<Mark> = {
  mark: Mark;
  over: Mark | null;
  /** Shows no more, but can be brought back: the register was left without a save, or somebody else was quicker. */
  aside?: 'left' | 'overruled';
};
type Rows<Mark> = Record<string, Given<Mark>>;
/** The user's mark that lies over the stored one. */
const markIn = <Mark>(rows: Rows<Mark>, id: string) => (rows[id]?.aside ? undefined : rows[id]?.mark);
type Change<Mark> = (row: Given<Mark>, id: string) => Given<Mark> | undefined;
/** What was put aside can come back as long as nobody has touched the row since. */
const isOffered = <Mark>({ over, aside }: Given<Mark>, stored: Mark | null | undefined) =>
  aside !== undefined && over === stored;

/** What the server has: the mark of each student, or null. */
type Roster<Mark> = ReadonlyMap<string, Mark | null>;
const renewed = <Mark>(roster: Roster<Mark>, newer: Roster<Mark>): Roster<Mark> =>
  new Map([...roster].map(([id, mark]) => [id, newer.has(id) ? (newer.get(id) ?? null) : mark]));

const queue = makeQueue();
/** One after the other, so that nothing is read that is about to be written. */
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep the marks:', error));

/** Writing takes too long for the tap that it is for, so it comes just after, and at once for whoever leaves the app. */
const unwritten = new Map<string, StoreApi<object>>();
function write() {
  for (const [address, rows] of unwritten)
    inTurn(() => {
      const text = JSON.stringify(rows.getState());
      return text === '{}' ? privateStore.removeItem(address) : privateStore.setItem(address, text);
    });
  unwritten.clear();
}
AppState.addEventListener('change', write);

function parse<Mark>(text: string | null): Rows<Mark> {
  try {
    return JSON.parse(text ?? '') ?? {};
  } catch {
    return {};
  }
}

/**
 * The marks of one person in one register that the server does not have yet, in memory and under `address` on the phone. What the
 * server has is told by answers, by the look before a save and by the save itself, and `learn` takes each of them over.
 */
function makeBook<Mark extends string>(address: string, cycle: readonly Mark[]) {
  /** What the user has given. A row that the server has like that is not among them. */
  const own = createStore<Rows<Mark>>(() => ({}));
  /** Whose rows are to come into sight. */
  const sought = createStore<readonly string[]>(() => []);
  /** The answer on the screen, and what the server has as far as anybody knows. */
  let [answer, stored]: [unknown, Roster<Mark>] = [undefined, new Map()];
  /** What a look or a save has brought since that answer. */
  const ahead = createStore<{ answer?: unknown; marks: Roster<Mark>; isSaved: boolean }>(() => ({
    marks: new Map(),
    isSaved: false,
  }));
  /** What has gone out, as long as nobody knows whether it has arrived: to find it at the server is no news. */
  let lost: Roster<Mark> = new Map();
  /** How many screens have the register open, and whether a save is on its way. */
  let [screens, isSaving] = [0, false];

  function replace(rows: Rows<Mark>) {
    own.setState(rows, true);
    if (!address) return;
    if (!unwritten.size) setTimeout(write, 20);
    unwritten.set(address, own);
  }
  function change(how: Change<Mark>) {
    const before = Object.entries(own.getState());
    const after = before.flatMap(([id, row]) => {
      const next = how(row, id);
      return next ? [[id, next] as const] : [];
    });
    if (after.length < before.length || after.some(([, row], at) => row !== before[at]?.[1]))
      replace(Object.fromEntries(after));
  }
  /** Whether nothing is left to save of a mark: the server has it, and gets no other. */
  const isThere = (id: string, mark: Mark) =>
    mark === stored.get(id) && !isSaving && (!lost.has(id) || lost.get(id) === mark);
  function learn(roster: Roster<Mark>) {
    stored = roster;
    change((row, id) => {
      const mark = roster.get(id);
      if (isThere(id, row.mark)) return undefined;
      // It has arrived all the same: what was given since lies over it.
      return mark !== undefined && mark !== row.over && mark === lost.get(id) ? { ...row, over: mark } : row;
    });
  }
  /** Takes over marks that are newer than what the server had `before`, and not where another answer has been quicker. */
  function goAhead(marks: Roster<Mark>, before: Roster<Mark>, isSaved = false) {
    const brought = [...marks].filter(([id]) => stored.get(id) === before.get(id));
    const now = renewed(stored, new Map(brought));
    ahead.setState({ answer, marks: now, isSaved }, true);
    learn(now);
  }

  const fits = (row: Given<Mark> | null) =>
    cycle.length ? cycle.includes(row?.mark as Mark) : typeof row?.mark === 'string';
  if (address)
    inTurn(async () => {
      const kept = Object.entries(parse<Mark>(await privateStore.getItem(address))).filter(([, row]) => fits(row));
      own.setState({ ...Object.fromEntries(kept), ...own.getState() });
      learn(stored);
    });

  /** Until a screen or a save ends with the function that this gives, nothing counts as left behind. */
  function hold(isSave = false) {
    const signIn = signInNumber();
    if (isSave) isSaving = true;
    else screens += 1;
    return () => {
      if (isSave) isSaving = false;
      else screens -= 1;
      learn(stored);
      // The system closing the app and a sign-in that ran out are no decision to drop anything.
      if (!screens && !isSaving && stands(signIn) && AppState.currentState !== 'background')
        change((row) => (row.aside ? row : { ...row, aside: 'left' }));
      write();
    };
  }

  return {
    own,
    sought,
    ahead,
    hold,
    arrived(data: unknown, roster: Roster<Mark>) {
      learn(roster);
      if (data !== answer) lost = new Map([...lost].filter(([id, mark]) => roster.get(id) !== mark));
      answer = data;
    },
    set(marks: Record<string, Mark>) {
      const rows = { ...own.getState() };
      for (const [id, mark] of Object.entries(marks)) {
        const [old, over = null] = [rows[id], stored.get(id)];
        // What is typed letter by letter still lies over what the first letter replaced.
        rows[id] = { mark, over: old && !old.aside ? old.over : over };
        if (isThere(id, mark)) delete rows[id];
      }
      replace(rows);
    },
    bringBack: () =>
      change((row, id) =>
        row.aside ? (isOffered(row, stored.get(id)) ? { mark: row.mark, over: row.over } : undefined) : row,
      ),
    reset: () => replace({}),
    saving(sentOf: (markOf: (id: string) => Mark | null | undefined, id: string) => Mark | null | undefined) {
      const [given, shown] = [own.getState(), stored];
      const markOf = (id: string) => markIn(given, id) ?? shown.get(id);
      const marks: Roster<Mark> = new Map(
        [...shown.keys()].flatMap((id) => {
          const mark = sentOf(markOf, id);
          return mark === undefined ? [] : [[id, mark] as const];
        }),
      );
      const empties = [...marks.values()].includes(null);
      let before = shown;
      return {
        marks,
        begin: () => hold(true),
        /** What went out, in one row or in all, may have arrived, or may do so later. */
        unanswered(id?: string) {
          lost = new Map([...lost, ...[...marks].filter(([one]) => !id || one === id)]);
        },
        isStored: (now: Roster<Mark>, id?: string) =>
          (id ? [id] : [...marks.keys()]).every((one) => now.get(one) === marks.get(one)),
        isOvertaken(found: Roster<Mark>) {
          before = found;
          const news = new Set<string>();
          for (const [id, mark] of found) {
            const over = markIn(given, id) === undefined ? shown.get(id) : given[id]?.over;
            if (shown.has(id) && ![over, marks.get(id), lost.get(id)].includes(mark)) news.add(id);
          }
          change((row, id) => {
            const over = found.get(id);
            if (row.aside || over === undefined || (row !== given[id] && !news.has(id))) return row;
            return news.has(id) ? { mark: row.mark, over, aside: 'overruled' } : { ...row, over };
          });
          goAhead(found, shown);
          sought.setState([...news], true);
          return news.size > 0;
        },
        saved(refused: ReadonlySet<string> = new Set()) {
          /** With what was given, or since the user has seen what overruled it. Where all marks went, so did what was left behind. */
          function isSettled(row: Given<Mark>, id: string) {
            if (empties) return row.mark === given[id]?.mark && row.aside === given[id]?.aside;
            if (row.aside) return row.aside === 'overruled' || !isOffered(row, shown.get(id));
            return !refused.has(id) && row.mark === markIn(given, id);
          }
          const now = renewed(before, new Map([...marks].filter(([id]) => !refused.has(id))));
          change((row, id) => (isSettled(row, id) ? undefined : { ...row, over: now.get(id) ?? null }));
          lost = new Map([...lost].filter(([id]) => refused.has(id)));
          goAhead(now, before, !empties);
        },
      };
    },
  };
}
type Book<Mark extends string> = ReturnType<typeof makeBook<Mark>>;

/** By person and register: one that is opened again goes on where it was left, also while a save is on its way. */
export const books = new Map<string, unknown>();
function openBook<Mark extends string>(owner: string | null | undefined, key: string, cycle: readonly Mark[]) {
  const address = owner && key ? `register ${owner} ${key}` : '';
  const book = (books.get(address) as Book<Mark> | undefined) ?? makeBook(address, cycle);
  if (address) books.set(address, book);
  return { ...book, owner, key };
}

type RegisterOptions<Data, Mark extends string> = {
  /** The id of the signed-in user: nobody else gets the marks back. */
  owner: string | null | undefined;
  /** What is marked, such as year, day, class, section and period. While it is empty, the last one that was known stays. */
  key: string;
  /** The server's answer. */
  data: Data | null | undefined;
  /** What an answer holds: each student's id, and the mark that the server has, or null. */
  read: (data: Data) => Iterable<readonly [id: string, mark: Mark | null]>;
  /** The marks in the order in which taps go through them; none for texts that are typed. */
  cycle: readonly Mark[];
  /** What a row without a mark reads, and a save makes of it: the first of the cycle, unless told otherwise. */
  none?: Mark;
  /** A mark as the server will have it; nothing where a save leaves the stored one as it is. */
  asSent?: (mark: Mark, id: string, markOf: (id: string) => Mark) => Mark | undefined;
};

const asItStands = <Mark>(mark: Mark) => mark;

/** Counts the rows once for all who show it. */
function counted<Mark, Sum>(count: (rows: Rows<Mark>) => Sum) {
  let last: { rows: Rows<Mark>; sum: Sum } | undefined;
  return (rows: Rows<Mark>) => {
    if (last?.rows !== rows) last = { rows, sum: count(rows) };
    return last.sum;
  };
}

/**
 * The marks of a register. Those of the user lie over the stored ones, which may come again at any time. They outlive a reload and a
 * killed app, and end with a save, with another `key` and when the user leaves the screen: then `bringBack` gets them again.
 *
 * Rows read their mark with `useMark` and sums come from `useCounts`, so that a tap draws its own row and not the list. `markOf` is
 * for handlers; what goes out comes from `saveRegister`.
 */
export function useRegister<Data, Mark extends string>(options: RegisterOptions<Data, Mark>) {
  const { owner, key, data, read, cycle, asSent = asItStands } = options;
  const none = options.none ?? (cycle[0] as Mark);
  const [held, hold] = useState(() => openBook(owner, key, cycle));
  const book = held.owner === owner && (!key || held.key === key) ? held : openBook(owner, key, cycle);
  if (book !== held) hold(book);
  const ahead = useStore(book.ahead);
  const isAhead = ahead.answer === data;
  const answer: Roster<Mark> = new Map(data && read(data));
  const stored = isAhead ? renewed(answer, ahead.marks) : answer;

  useEffect(() => book.hold(), [book]);
  // At once: a save that ends meanwhile knows more.
  useLayoutEffect(() => {
    if (data) book.arrived(data, stored);
  });

  const { own } = book;
  const givenTo = (id: string) => markIn(own.getState(), id);
  const markOf = (id: string) => givenTo(id) ?? stored.get(id) ?? none;
  const mark = (id: string, value: Mark) => book.set({ [id]: value });
  /** What a save makes of a row: a typed "7,50" is the "7.5" that the server has. */
  const sentOf = (id: string, { mark }: Given<Mark>) =>
    asSent(mark, id, (one) => (one === id ? mark : markOf(one))) ?? mark;
  const draftIn = counted((rows: Rows<Mark>) => {
    const all = Object.entries(rows);
    return {
      unsaved: all.filter(([id, row]) => !row.aside && stored.has(id) && sentOf(id, row) !== stored.get(id)).length,
      left: all.filter(([id, row]) => isOffered(row, stored.get(id)) && sentOf(id, row) !== (stored.get(id) ?? none))
        .length,
      unmarked: [...stored].filter(([id, mark]) => mark === null && markIn(rows, id) === undefined).length,
    };
  });
  /** What goes out of a save, or of one that leaves no mark. */
  function saving(empties = false) {
    const sent = book.saving((markIn, id) => {
      const markOf = (one: string) => markIn(one) ?? none;
      return empties ? null : asSent(markOf(id), id, markOf);
    });
    return {
      ...sent,
      /**
       * Whether somebody else has stored marks since the user's were given. Theirs show from now on, and the user's can be brought
       * back until the next save.
       */
      isOvertaken: (latest: Data) => sent.isOvertaken(new Map(read(latest))),
      /** Whether an answer holds what went out, in one row or in all. */
      isStored: (now: Data, id?: string) => sent.isStored(new Map(read(now)), id),
    };
  }
  return {
    own,
    sought: book.sought,
    stored,
    cycle,
    none,
    markOf,
    mark,
    /** Taps go through the cycle. Without a mark they begin at its first, whatever the row reads. */
    next(id: string) {
      const current = cycle.indexOf(givenTo(id) ?? stored.get(id) ?? (cycle[0] as Mark));
      mark(id, cycle[(current + 1) % cycle.length] as Mark);
    },
    markAll: (value: Mark) => book.set(Object.fromEntries([...stored.keys()].map((id) => [id, value]))),
    /** Brings the first row with one of these marks into sight. */
    seek: (ids: readonly string[]) => book.sought.setState([...ids], true),
    reset: book.reset,
    bringBack: book.bringBack,
    isSaved: () => isAhead && ahead.isSaved,
    unsaved: () => draftIn(own.getState()).unsaved,
    left: () => draftIn(own.getState()).left,
    /** How many students have no mark, neither from the user nor at the server. */
    unmarked: () => draftIn(own.getState()).unmarked,
    /** How many have each mark; one outside the cycle is only there when somebody has it. */
    countsIn: counted((rows: Rows<Mark>) => {
      const counts = Object.fromEntries(cycle.map((mark) => [mark, 0])) as Record<Mark, number>;
      for (const [id, mark] of stored) {
        const current = markIn(rows, id) ?? mark ?? none;
        counts[current] = (counts[current] ?? 0) + 1;
      }
      return counts;
    }),
    /** Whom the user has given another mark than the server has. */
    touched: () => Object.keys(own.getState()).filter((id) => givenTo(id) !== undefined),
    saving,
  };
}

export type Register<Mark extends string> = Omit<ReturnType<typeof useRegister<unknown, Mark>>, 'saving'>;
/** A register on its way to the server, and one that can go there. */
export type Saved<Data, Mark = string> = {
  marks: Roster<Mark>;
} & Pick<
  ReturnType<ReturnType<typeof useRegister<Data, string>>['saving']>,
  'begin' | 'isOvertaken' | 'unanswered' | 'isStored' | 'saved'
>;
export type Saving<Data, Mark = string> = { saving: (empties?: boolean) => Saved<Data, Mark> };

export const useMark = <Mark extends string>({ own, stored, none }: Register<Mark>, id: string) =>
  useStore(own, (rows) => markIn(rows, id)) ?? stored.get(id) ?? none;

/** How many students have each mark. */
export const useCounts = <Mark extends string>({ own, countsIn }: Register<Mark>) =>
  useStore(own, useShallow(countsIn));

/** How many changes the server does not have yet, how many were left behind, who has no mark, and whether it has just been saved. */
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
  bringBack: () => void;
};

/** The list of a register, which brings a row into sight that is sought. A cell's id ends with that of its row. */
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
