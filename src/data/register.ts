import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { createStore, type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { privateStore } from '@/platform/privateStore';
import { makeQueue } from '@/platform/turns';

/** A mark that the user has given, and what the server had then: null for none. Where that is unknown, it is left out. */
type Given<Mark> = readonly [mark: Mark, over?: Mark | null];
type Marks<Mark> = Record<string, Given<Mark>>;
type Roster<Mark> = ReadonlyMap<string, Mark | null>;

const queue = makeQueue();
/** One after the other, so that a register opened again never reads what is about to be removed. */
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep the marks:', error));

/** Older versions kept the marks alone. */
function parse<Mark>(text: string | null): Marks<Mark> {
  try {
    const kept = Object.entries<Mark | Given<Mark>>(JSON.parse(text ?? '') ?? {});
    return Object.fromEntries(kept.map(([id, given]) => [id, [given].flat() as unknown as Given<Mark>]));
  } catch {
    return {};
  }
}
const filtered = <Mark>(marks: Marks<Mark>, test: (id: string, mark: Mark) => boolean) =>
  Object.fromEntries(Object.entries(marks).filter(([id, [mark]]) => test(id, mark)));

const write = (address: string, marks: object) =>
  Object.keys(marks).length ? privateStore.setItem(address, JSON.stringify(marks)) : privateStore.removeItem(address);

/** What was left unsaved, by address. It doesn't come back by itself, but a wrong touch on the back button is no loss. */
const leftBehind = createStore<Record<string, object>>(() => ({}));

/** The marks that the user has set and the server has not stored yet, in memory and under `address` on the phone. */
function openBook<Mark extends string>(owner: string | null | undefined, key: string, cycle: readonly Mark[]) {
  const address = owner && key ? `register ${owner} ${key}` : '';
  const own = createStore<Marks<Mark>>(() => ({}));
  const sought = createStore<readonly string[]>(() => []);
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
  /** The user's marks, each over what the server is now known to have. */
  const laidOver = (stored: Roster<Mark>): Marks<Mark> =>
    Object.fromEntries(
      Object.entries(own.getState()).map(([id, given]) => [id, stored.has(id) ? [given[0], stored.get(id)] : given]),
    );
  /** A roster that was on its way before the save shows nothing of it: the marks stay until one does. */
  function settle() {
    const { marks, over } = sent ?? {};
    if (!marks || !over || [...marks.keys()].every((id) => roster.get(id) === over.get(id))) return;
    sent = undefined;
    replace(filtered(own.getState(), (id, mark) => mark !== marks.get(id)));
  }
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
    sought,
    changes,
    left,
    isSaved: () => sent?.over !== undefined,
    set(marks: Record<string, Mark>) {
      const [before, stored] = [own.getState(), sent?.over ? sent.marks : roster];
      const given = Object.entries(marks).map(([id, mark]): [string, Given<Mark>] => {
        // What is typed letter by letter still lies over what the first letter replaced.
        const old = before[id];
        const over = old && old[0] !== stored.get(id) ? old[1] : stored.get(id);
        return [id, over === undefined ? [mark] : [mark, over]];
      });
      replace({ ...before, ...Object.fromEntries(given) });
    },
    bringBack() {
      replace({ ...left(), ...own.getState() });
      leaveBehind({});
    },
    restore() {
      closed = false;
      if (!address) return;
      const fits = (_: string, mark: Mark) => (cycle.length ? cycle.includes(mark) : typeof mark === 'string');
      const kept = async (name: string) => filtered(parse<Mark>(await privateStore.getItem(name)), fits);
      inTurn(async () => {
        const [marks, behind] = [await kept(address), await kept(`left ${address}`)];
        if (!emptied) own.setState({ ...marks, ...own.getState() });
        if (!leftBehind.getState()[address]) leftBehind.setState({ [address]: behind });
      });
    },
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
    saving(shown: Roster<Mark>, sentOf: (id: string) => Mark | undefined) {
      const [given, earlier] = [own.getState(), sent];
      const marks: Roster<Mark> = new Map([...shown].map(([id, stored]) => [id, sentOf(id) ?? stored]));
      let latest = shown;
      sent = { marks };
      return {
        isStored: (now: Roster<Mark>, id?: string) =>
          (id ? [id] : [...marks.keys()]).every((one) => now.get(one) === marks.get(one)),
        isOvertaken(next = shown) {
          latest = next;
          function isNews(id: string) {
            const [, over = shown.get(id)] = given[id] ?? [];
            // A server may take its time until it shows what it has stored.
            const known = [over, marks.get(id), earlier?.marks.get(id), earlier?.over?.get(id)];
            return next.has(id) && !known.includes(next.get(id));
          }
          const news = [...shown.keys()].filter(isNews);
          if (!closed) {
            const seen = laidOver(next);
            if (news.length) leaveBehind({ ...left(), ...filtered(seen, isNews) });
            replace(filtered(seen, (id) => !isNews(id)));
          }
          sought.setState(news, true);
          return news.length > 0;
        },
        saved(refused: ReadonlySet<string> = new Set()) {
          const isStored = (id: string, mark: Mark) =>
            !refused.has(id) && (mark === marks.get(id) || mark === given[id]?.[0]);
          inTurn(() => leaveBehind(filtered(left(), (id, mark) => !isStored(id, mark))));
          if (closed) return;
          const now: Roster<Mark> = new Map(
            [...marks].map(([id, mark]) => [id, refused.has(id) ? (latest.get(id) ?? null) : mark]),
          );
          sent = { marks: now, over: latest };
          // What has gone out stands there as the server has it now.
          const own = Object.entries(laidOver(now)).flatMap(([id, [mark, over]]): [string, Given<Mark>][] =>
            isStored(id, mark) ? (over == null ? [] : [[id, [over, over]]]) : [[id, [mark, over]]],
          );
          replace(Object.fromEntries(own));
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

  const markOf = (id: string) => book.own.getState()[id]?.[0] ?? stored.get(id) ?? none;
  const sentOf = (id: string) => asSent(markOf(id), id, markOf);
  const mark = (id: string, value: Mark) => book.set({ [id]: value });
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
    isSaved: book.isSaved,
    /** Whether the user has given any mark, be it the one that stood there. */
    isTouched: () => Object.keys(book.own.getState()).length > 0,
    /** How many students have no mark, neither from the user nor at the server. */
    unmarked: () => [...stored].filter(([id, mark]) => mark === null && !book.own.getState()[id]).length,
    unsaved: () => Object.keys(book.changes(stored)).filter((id) => stored.has(id)).length,
    left: () => Object.entries(book.left()).filter(([id, [mark]]) => stored.has(id) && mark !== markOf(id)).length,

    /** Notes what is on the screen, before it is sent. `saveRegister` does the rest. */
    saving() {
      const sent = book.saving(stored, sentOf);
      return {
        /**
         * Whether somebody else has stored marks since the user's were given, as far as that is known without the latest ones. Theirs
         * show from now on, and the user's can be brought back.
         */
        isOvertaken: (latest?: Data) => sent.isOvertaken(latest && new Map(read(latest))),
        /** Whether an answer holds what went out, in one row or in all. */
        isStored: (now: Data, id?: string) => sent.isStored(new Map(read(now)), id),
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
  'isOvertaken' | 'isStored' | 'saved'
>;
export type Saving<Data> = { saving: () => Saved<Data> };

export const useMark = <Mark extends string>({ own, stored, none }: Register<Mark>, id: string) =>
  useStore(own, (marks) => marks[id]?.[0]) ?? stored.get(id) ?? none;

/** How many students have each mark; one outside the cycle is only there when somebody has it. */
export const useCounts = <Mark extends string>({ own, stored, cycle, none }: Register<Mark>) =>
  useStore(
    own,
    useShallow((marks) => {
      const counts = Object.fromEntries(cycle.map((mark) => [mark, 0])) as Record<Mark, number>;
      for (const [id, mark] of stored) {
        const current = marks[id]?.[0] ?? mark ?? none;
        counts[current] = (counts[current] ?? 0) + 1;
      }
      return counts;
    }),
  );

/** How many changes the server does not have yet, how many were left behind, who has no mark, and whether it has just been saved. */
export const useDraft = ({ own, unsaved, left, unmarked, isSaved }: Draft) => ({
  unsaved: useStore(own, unsaved),
  left: useStore(leftBehind, left),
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
  const list = useRef<FlashListRef<Row>>(null);
  const show = useEffectEvent(async (ids: readonly string[]) => {
    const index = rows.findIndex((row) => ids.some((id) => ` ${id}`.endsWith(` ${idOf(row)}`)));
    if (index >= 0) await list.current?.scrollToIndex({ index, animated: true, viewPosition: 0.3 });
  });
  // A list that isn't laid out yet can't scroll.
  useEffect(() => sought.subscribe((ids) => void show(ids).catch(() => {})), [sought]);
  return list;
}
