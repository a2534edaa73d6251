import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { privateStore } from '@/platform/privateStore';
import type { RowsRef } from '@/platform/Rows';
import { makeQueue } from '@/platform/turns';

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
type Roster<Mark> = ReadonlyMap<string, Mark | null>;
/** What has gone out, and what the server had before. An answer that still is like one of those shows nothing of it. */
type Sent<Mark> = { marks: Roster<Mark>; before: readonly Roster<Mark>[] };

const queue = makeQueue();
/** One after the other, so that nothing is read that is about to be written. */
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep the marks:', error));

function parse<Mark>(text: string | null): Rows<Mark> {
  try {
    return JSON.parse(text ?? '') ?? {};
  } catch {
    return {};
  }
}
const changed = <Mark>(rows: Rows<Mark>, change: Change<Mark>): Rows<Mark> =>
  Object.fromEntries(
    Object.entries(rows).flatMap(([id, row]) => {
      const next = change(row, id);
      return next ? [[id, next]] : [];
    }),
  );

/** What was put aside can come back as long as nobody has touched the row since. */
const isOffered = <Mark>({ over, aside }: Given<Mark>, stored: Mark | null | undefined) =>
  aside !== undefined && over === stored;

function isOld<Mark>(answer: Roster<Mark>, { marks, before }: Sent<Mark>) {
  const isLike = (one: Roster<Mark>) => [...marks.keys()].every((id) => answer.get(id) === one.get(id));
  return !isLike(marks) && before.some(isLike);
}
/** What is known to be newer than an answer, until the next one comes. */
type Newer<Mark> = { than: unknown; marks: Roster<Mark> };
const known = <Mark>(data: unknown, answer: Roster<Mark>, newer: Newer<Mark> | undefined): Roster<Mark> =>
  newer && newer.than === data
    ? new Map([...answer].map(([id, mark]) => [id, newer.marks.has(id) ? (newer.marks.get(id) ?? null) : mark]))
    : answer;

/** The marks that the user has set and the server has not stored yet, in memory and under `address` on the phone. */
function makeBook<Mark extends string>(address: string, cycle: readonly Mark[]) {
  const own = createStore<Rows<Mark>>(() => ({}));
  const sought = createStore<readonly string[]>(() => []);
  /** What the last save or the last look has brought. */
  const ahead = createStore<{ newer?: Newer<Mark>; isSaved?: boolean }>(() => ({}));
  /** The latest answer, and what the server has as far as anybody knows. */
  let latest: { data?: unknown; answer: Roster<Mark> } = { answer: new Map() };
  let roster: Roster<Mark> = new Map();
  /** What went out last, if nobody knows whether it has arrived. */
  let lost: Sent<Mark> | undefined;
  let isRead = !address;
  let waiting = false;
  /** How many saves are on their way, and whether the register was left meanwhile. */
  let saves = 0;
  let isLeft = false;
  /** What becomes of marks that come back from the phone only after the register was left or emptied. */
  let late: Change<Mark> = (row) => row;

  function replace(rows: Rows<Mark>) {
    own.setState(rows, true);
    if (!address || waiting) return;
    waiting = true;
    inTurn(() => {
      waiting = false;
      const text = JSON.stringify(own.getState());
      return text === '{}' ? privateStore.removeItem(address) : privateStore.setItem(address, text);
    });
  }
  const change = (how: Change<Mark>) => replace(changed(own.getState(), how));
  const putAside: Change<Mark> = (row, id) =>
    row.aside ? row : row.mark === roster.get(id) ? undefined : { ...row, aside: 'left' };
  return {
    own,
    sought,
    ahead,
    set(marks: Record<string, Mark>) {
      const before = own.getState();
      const given = Object.entries(marks).map(([id, mark]): [string, Given<Mark>] => {
        const [old, stored = null] = [before[id], roster.get(id)];
        // What is typed letter by letter still lies over what the first letter replaced.
        return [id, { mark, over: old && !old.aside && old.mark !== stored ? old.over : stored }];
      });
      replace({ ...before, ...Object.fromEntries(given) });
    },
    bringBack: () =>
      change((row, id) =>
        row.aside ? (isOffered(row, roster.get(id)) ? { mark: row.mark, over: row.over } : undefined) : row,
      ),
    restore() {
      isLeft = false;
      if (isRead) return;
      isRead = true;
      const fits = ({ mark }: Given<Mark>) => (cycle.length ? cycle.includes(mark) : typeof mark === 'string');
      inTurn(async () => {
        const kept = parse<Mark>(await privateStore.getItem(address));
        own.setState({
          ...changed(kept, (row, id) => (row && fits(row) ? late(row, id) : undefined)),
          ...own.getState(),
        });
      });
    },
    reset() {
      late = () => undefined;
      lost = undefined;
      ahead.setState({}, true);
      replace({});
    },
    leave() {
      late = putAside;
      if (saves) isLeft = true;
      else change(putAside);
    },
    /** Until the function that it gives is called, nothing counts as left behind. */
    begin() {
      saves += 1;
      return () => {
        saves -= 1;
        if (saves || !isLeft) return;
        isLeft = false;
        change(putAside);
      };
    },

    arrived(data: unknown, answer: Roster<Mark>) {
      const { newer } = ahead.getState();
      if (newer && newer.than !== data) ahead.setState({}, true);
      latest = { data, answer };
      roster = known(data, answer, newer);
      if (!lost || isOld(answer, lost)) return;
      // It has arrived all the same: what was given since lies over it.
      const { marks } = lost;
      lost = undefined;
      change((row, id) =>
        roster.has(id) && roster.get(id) === marks.get(id) ? { ...row, over: roster.get(id) ?? null } : row,
      );
    },
    saving(shown: Roster<Mark>, sentOf: (id: string) => Mark | undefined) {
      const [given, earlier] = [own.getState(), lost];
      const marks: Roster<Mark> = new Map([...shown].map(([id, stored]) => [id, sentOf(id) ?? stored]));
      let before = [shown, latest.answer];
      return {
        isStored: (now: Roster<Mark>, id?: string) =>
          (id ? [id] : [...marks.keys()]).every((one) => now.get(one) === marks.get(one)),
        isOvertaken(found: Roster<Mark>) {
          before = [found, ...before];
          const isGiven = (id: string) => given[id] !== undefined && !given[id].aside;
          function isNews(id: string) {
            const over = isGiven(id) ? given[id]?.over : shown.get(id);
            return found.has(id) && ![over, marks.get(id), earlier?.marks.get(id)].includes(found.get(id));
          }
          const news = [...shown.keys()].filter(isNews);
          change((row, id) => {
            if (!isGiven(id) || !found.has(id)) return row;
            const over = found.get(id) ?? null;
            return news.includes(id) ? { mark: row.mark, over, aside: 'overruled' } : { ...row, over };
          });
          if (news.length) ahead.setState({ newer: { than: latest.data, marks: found } }, true);
          sought.setState(news, true);
          return news.length > 0;
        },
        unanswered() {
          lost = { marks, before };
        },
        saved(refused: ReadonlySet<string> = new Set()) {
          const now: Roster<Mark> = new Map(
            [...marks].map(([id, mark]) => [id, refused.has(id) ? (before[0]?.get(id) ?? null) : mark]),
          );
          /** Whether the save has settled a row: with what was given, or since the user has seen what overruled it. */
          function isSettled(row: Given<Mark>, id: string) {
            const old = given[id];
            if (old?.aside) return row === old && (old.aside === 'overruled' || old.over !== shown.get(id));
            return !refused.has(id) && row.mark === old?.mark;
          }
          lost = undefined;
          // An answer from after the save may be here already.
          if (isOld(latest.answer, { marks: now, before })) {
            const newer = { than: latest.data, marks: now };
            ahead.setState({ newer, isSaved: true }, true);
            roster = known(latest.data, latest.answer, newer);
          }
          change((row, id) => (isSettled(row, id) ? undefined : { ...row, over: now.get(id) ?? null }));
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
  /** What stands for no mark: the first of the cycle, unless told otherwise. */
  none?: Mark;
  /** A mark as the server will have it; nothing where a save leaves the stored one as it is. */
  asSent?: (mark: Mark, id: string, markOf: (id: string) => Mark) => Mark | undefined;
};

const asItStands = <Mark>(mark: Mark) => mark;

/**
 * The marks of a register. Those of the user lie over the stored ones, which may come again at any time. They outlive a reload and a
 * killed app, and end with a save, with another `key` and when the user leaves the screen: then `bringBack` gets them again.
 *
 * Rows read their mark with `useMark` and sums come from `useCounts`, so that a tap draws its own row and not the list. `markOf` is
 * for handlers, and `sentOf` for what they send.
 */
export function useRegister<Data, Mark extends string>(options: RegisterOptions<Data, Mark>) {
  const { owner, key, data, read, cycle, asSent = asItStands } = options;
  const none = options.none ?? (cycle[0] as Mark);
  const [held, hold] = useState(() => openBook(owner, key, cycle));
  const book = held.owner === owner && (!key || held.key === key) ? held : openBook(owner, key, cycle);
  if (book !== held) hold(book);
  const { newer, isSaved = false } = useStore(book.ahead);
  const answer: Roster<Mark> = new Map(data && read(data));
  const stored = known(data, answer, newer);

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
  useEffect(() => {
    if (data) book.arrived(data, answer);
  });

  const givenTo = (id: string) => markIn(book.own.getState(), id);
  const markOf = (id: string) => givenTo(id) ?? stored.get(id) ?? none;
  const sentOf = (id: string) => asSent(markOf(id), id, markOf);
  const mark = (id: string, value: Mark) => book.set({ [id]: value });
  const count = (test: (row: Given<Mark>, id: string) => boolean) =>
    Object.entries(book.own.getState()).filter(([id, row]) => test(row, id)).length;
  return {
    own: book.own,
    sought: book.sought,
    stored,
    cycle,
    none,
    markOf,
    sentOf,
    mark,
    next: (id: string) => mark(id, cycle[(cycle.indexOf(markOf(id)) + 1) % cycle.length] as Mark),
    markAll: (value: Mark) => book.set(Object.fromEntries([...stored.keys()].map((id) => [id, value]))),
    /** Brings the first row with one of these marks into sight. */
    seek: (ids: readonly string[]) => book.sought.setState([...ids], true),
    reset: book.reset,
    bringBack: book.bringBack,
    begin: book.begin,
    isSaved: () => isSaved,
    /** Whom the user has given a mark, be it the one that stood there. */
    touched: () => Object.keys(book.own.getState()).filter((id) => givenTo(id) !== undefined),
    /** How many students have no mark, neither from the user nor at the server. */
    unmarked: () => [...stored].filter(([id, mark]) => mark === null && givenTo(id) === undefined).length,
    unsaved: () => count(({ mark, aside }, id) => !aside && stored.has(id) && mark !== stored.get(id)),
    left: () => count((row, id) => isOffered(row, stored.get(id)) && row.mark !== markOf(id)),

    /** Notes what is on the screen, before it is sent. `saveRegister` does the rest. */
    saving() {
      const sent = book.saving(stored, sentOf);
      return {
        /**
         * Whether somebody else has stored marks since the user's were given. Theirs show from now on, and the user's can be brought
         * back until the next save.
         */
        isOvertaken: (latest: Data) => sent.isOvertaken(new Map(read(latest))),
        /** Whether an answer holds what went out, in one row or in all. */
        isStored: (now: Data, id?: string) => sent.isStored(new Map(read(now)), id),
        /** For when nobody knows what the server has stored. */
        unanswered: sent.unanswered,
        /** For when the server has stored what went out, all but the marks of those whom it refused. */
        saved: sent.saved,
      };
    },
  };
}

export type Register<Mark extends string> = Omit<ReturnType<typeof useRegister<unknown, Mark>>, 'saving'>;
/** A register on its way to the server, and one that can go there. */
export type Saved<Data> = Pick<
  ReturnType<ReturnType<typeof useRegister<Data, string>>['saving']>,
  'isOvertaken' | 'isStored' | 'unanswered' | 'saved'
>;
export type Saving<Data> = { saving: () => Saved<Data>; begin: () => () => void };

export const useMark = <Mark extends string>({ own, stored, none }: Register<Mark>, id: string) =>
  useStore(own, (rows) => markIn(rows, id)) ?? stored.get(id) ?? none;

/** How many students have each mark; one outside the cycle is only there when somebody has it. */
export const useCounts = <Mark extends string>({ own, stored, cycle, none }: Register<Mark>) =>
  useStore(
    own,
    useShallow((rows) => {
      const counts = Object.fromEntries(cycle.map((mark) => [mark, 0])) as Record<Mark, number>;
      for (const [id, mark] of stored) {
        const current = markIn(rows, id) ?? mark ?? none;
        counts[current] = (counts[current] ?? 0) + 1;
      }
      return counts;
    }),
  );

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
