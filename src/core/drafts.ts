import { createPersonal, stands } from '@/data/signIn';
import { makeQueue } from '@/platform/turns';
import { kathmanduTodayKey } from './schoolTime';
import { drafts, stored } from './storage';

/** A form that was not sent, as it last stood on the screen. */
export type Draft = {
  form: object;
  /** When its writer began, in milliseconds. */
  began: number;
  /** The last day on which it comes back, or "for ever", which as a text is greater than any day. */
  until: string;
  /** True while its change is on its way. */
  isOut?: boolean;
};
/** The drafts by the names of their forms. A form without a name has a symbol in place of it. */
type Drafts = Record<string | symbol, Draft | undefined>;

/** The drafts of the signed-in person. `place` is where they are stored, once those from before the app's start have been read. */
export const useDrafts = createPersonal<{ all: Drafts; place?: ReturnType<typeof stored<Drafts>> }>(() => ({
  all: {},
}));

/**
 * What is stored of the drafts. Those of earlier days are dropped, and so are forms without a name. A picture that was picked in a browser
 * ends with its page, so its form ends there, too.
 */
const lasting = (all: Drafts): Drafts =>
  Object.fromEntries(
    Object.entries(all)
      .filter(([, one]) => one && one.until >= kathmanduTodayKey() && !JSON.stringify(one).includes('"blob:'))
      .map(([name, one]) => [name, { ...one, isOut: false } as Draft]),
  );

const queue = makeQueue();
let written: Drafts | undefined;
/** Stores the drafts as they are now. This happens by itself after each change. */
export const storeDrafts = () =>
  queue(async () => {
    const { place, all } = useDrafts.getState();
    if (!place || all === written) return;
    await place.set(lasting(all));
    written = all;
  });
const warn = (error: unknown) => console.warn('Could not keep what was typed:', error);
useDrafts.subscribe(() => void storeDrafts().catch(warn));

/** Reads the drafts that were stored before the app was started. */
export const readDrafts = (signIn: number, user: string, schoolId: string | null | undefined) =>
  queue(async () => {
    if (useDrafts.getState().place) return;
    const place = stored<Drafts>(drafts, `forms ${user} ${schoolId ?? ''}`);
    // Right after a registration, the person's record doesn't name the school yet.
    const registered = stored<Drafts>(drafts, `forms ${user} `);
    const before = { ...(await registered.get()), ...(await place.get()) };
    if (schoolId) await registered.clear();
    // What somebody has typed meanwhile is newer.
    if (stands(signIn)) useDrafts.setState(({ all }) => ({ place, all: { ...lasting(before), ...all } }));
  }).catch(warn);
