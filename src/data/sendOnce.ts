import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useContext, useState } from 'react';
import { ask } from '@/ui/dialogs';
import { useAlone } from '@/ui/useAlone';
import { DataOwner, DataPerson } from './ask';
import { noteChange, signedIn } from './changes';
import { isOver, type Outcome, report, say, UNSURE, useChange } from './send';
import { asKept, nameOf, type Server, useServer } from './server';
import { digest, placeOf, type Unanswered } from './unanswered';

type Ids = readonly (string | null)[];
/** Where things about the same may differ otherwise: whether this one says all that is being sent. */
export type Found = string | null | readonly [id: string | null, isSame: boolean];

export type Once<Vars> = {
  /** All that a message says, where its variables say more: the moment of the press makes no other one. */
  same?: (variables: Vars) => unknown;
  /** What it is about, where a second one about that may be the first one corrected. */
  about?: (variables: Vars) => unknown;
  /** One opening of its form, where the screen outlives that. */
  opening?: unknown;
  /** The ids of all at the server that are about the same: one that was not there before is the message. Nothing when that can't be learnt. */
  find?: (variables: Vars, server: Server) => Promise<readonly Found[] | null | undefined>;
  /** For a message that is made of what `find` gives and changes it, as a payment is of charges. */
  over?: {
    /** What the person saw. Nothing goes out over anything else. */
    seen: (variables: Vars) => Ids;
    changed: Outcome['refused'];
    /** What `find` gives once the message is there. */
    after: (variables: Vars) => Ids;
  };
  /** "Pay", for the question whether to do so again. */
  verb?: string;
  /** Whom and how much it is about, for that question. */
  what?: (variables: Vars) => string;
  /** What may have happened after a lost answer, and who knows, where the app can't look for it. */
  maybe?: string;
  /** Only when no earlier one can have arrived. */
  onRefused?: (variables: Vars) => unknown;
};

/** Whoever presses again because of a lost answer does so soon. */
const SOON = 3_600_000;

const momentOf = (time: number) =>
  new Date(time).toLocaleString('en-GB', { day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' });

/** The school may have stored a message before it failed with this; any other error says no. */
const isBroken = (error: ErrorLike | undefined) =>
  !CombinedGraphQLErrors.is(error) ||
  error.errors.some(
    ({ message, extensions }) => extensions?.code === 'INTERNAL_SERVER_ERROR' || /internal server error/i.test(message),
  );

/** What is on its way about one thing, also from screens that are closed by now. */
const flights = new Map<string, { values: string; outcome: Promise<unknown> }>();
/** What this phone has sent lately: the lists that it remembers may be older. */
const recent = new Set<string>();

/**
 * `useSend` for what makes something new, which must not be there twice. A message is known from before it goes out until its outcome
 * is, also after a restart and in other tabs. The same one again waits for the first while that is on its way. After a lost answer the
 * server is looked at: what is there counts as sent if the same form says just the same once more; else the person is asked, as where
 * nobody can tell.
 */
export function useSendOnce<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words: Outcome,
  {
    same = (variables) => variables,
    about = same,
    opening,
    find,
    over,
    verb = 'Send',
    what,
    maybe = 'It may have been saved all the same.',
    onRefused,
  }: Once<Vars>,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const owner = useContext(DataOwner);
  const person = useContext(DataPerson);
  const server = useServer();
  const screens = useServer({ trustsScreens: true });
  const change = useChange(mutation, words.patience);
  const [alone, sending] = useAlone();
  /** When it was that something was sent from here, and from which opening. */
  const [own] = useState(() => new Map<number, unknown>());

  /** Told in an alert: no other message may take its place before it was read. */
  const unsure = ({ before }: Unanswered): Outcome => ({
    refused: before ? UNSURE : ['Not confirmed', `No answer came. ${maybe}`, 'always'],
  });

  /** What the server has, in digests: each thing by itself, or all together where the message changes it. */
  const digestsOf = (ids: Ids) => (over ? [digest([...ids].sort().join())] : ids.map((id) => digest(`${id}`)));

  async function look(variables: Vars, asked = server) {
    const found = (await find?.(variables, asked))?.map((one) => (Array.isArray(one) ? one : [one, true]));
    if (!found) throw new Error();
    const all = digestsOf(found.map(([id]) => id));
    return { all, same: all.filter((_, at) => over || found[at]?.[1]) };
  }
  /** Without a line nothing goes out at all. What the server won't show is asked about later. */
  const lookBefore = (thing: string, variables: Vars) =>
    look(variables, over || recent.has(thing) ? server : screens).then(
      ({ all }) => all,
      (error: ErrorLike) => {
        if (over || error.name === 'TypeError' || error.name === 'AbortError') throw error;
        return null;
      },
    );
  /** Whether a message is there or only one like it, nothing when nobody can tell, or why the server doesn't. */
  async function seek(
    variables: Vars,
    { before, after }: Unanswered,
  ): Promise<boolean | 'like' | undefined | ErrorLike> {
    if (!before) return undefined;
    const isNew = (one: string) => !before.includes(one);
    try {
      const { all, same } = await look(variables);
      if (!all.some(isNew)) return false;
      if (after) return all.includes(after) || undefined;
      return same.some(isNew) || 'like';
    } catch (error) {
      return error as ErrorLike;
    }
  }
  function askAgain(there: boolean | 'like' | undefined, isSame: boolean, variables: Vars, { at }: Unanswered) {
    const arrived =
      isSame && there === true
        ? 'The same before has arrived.'
        : 'One like it has arrived before, but it may differ from this one.';
    const lines = [there ? arrived : maybe, what?.(variables), `Sent on ${momentOf(at)}.`];
    return ask(`${verb} again?`, lines.filter(Boolean).join('\n'), `${verb} Again`);
  }

  async function once(variables: Vars, thing: string, values: string): Promise<Root | null> {
    const signIn = signedIn.number;
    const place = placeOf(person, thing);
    async function arrived() {
      recent.add(thing);
      await place.forget();
      return report<Root>({ root: {} as Root, done: true, signIn }, words);
    }
    const earlier = await place.get();
    let before: Unanswered['before'] | undefined;
    if (earlier) {
      const isSame = values === earlier.values;
      const isHere = own.has(earlier.at) && own.get(earlier.at) === opening;
      const isOwn = isSame && isHere && Date.now() - earlier.at < SOON;
      const there = await seek(variables, earlier);
      if (typeof there === 'object')
        return report<Root>({ error: there, done: false, signIn }, isOwn ? unsure(earlier) : words);
      if (there === true && isOwn) return arrived();
      if (there === false) before = earlier.before;
      else if (!(await askAgain(there, isSame, variables, earlier))) return null;
    }
    before ??= await lookBefore(thing, variables);
    if (over && digestsOf(over.seen(variables)).join() !== before?.join()) {
      say('error', over.changed, undefined, words);
      return null;
    }
    const sent: Unanswered = { at: Date.now(), values, before, after: over && digestsOf(over.after(variables))[0] };
    own.set(sent.at, opening);
    await place.note(sent);

    const fate = await change(variables);
    if (isOver(fate)) return null;
    if (fate.unsent) {
      await place.forget();
      return report<Root>(fate, words);
    }
    // What is refused the second time may be so because the first has arrived.
    const isRefused = fate.says === false && !earlier;
    const isClear = isRefused || (fate.done && !fate.error);
    const there = isClear ? undefined : await seek(variables, sent);
    if (there === true) return arrived();
    const refused = fate.says === false || (!fate.done && typeof there !== 'object' && !isBroken(fate.error));
    const done = fate.done && there !== false;
    if (done) recent.add(thing);
    if (done || refused) await place.forget();
    if (isRefused) onRefused?.(variables);
    return report<Root>(
      { ...fate, done },
      done || refused || there === false || there === 'like' ? words : unsure(sent),
    );
  }

  async function sendOnce(variables: Vars, { refresh = 'front' as 'front' | 'none' } = {}): Promise<Root | null> {
    const signIn = signedIn.number;
    const [thing = '', values = ''] = [about, same].map((part) =>
      digest(`${nameOf(mutation)} ${asKept(part(variables))}`),
    );
    const key = `${owner} ${person} ${thing}`;
    const answer = await alone(() => {
      const last = flights.get(key);
      if (last?.values === values) return last.outcome as Promise<Root | null>;
      // Of two at once nobody could tell which one has arrived.
      const outcome: Promise<Root | null> = Promise.resolve(last?.outcome)
        .then(() => once(variables, thing, values))
        .catch((error: ErrorLike) => report<Root>({ error, done: false, signIn }, words))
        .finally(() => flights.get(key)?.outcome === outcome && flights.delete(key));
      flights.set(key, { values, outcome });
      return outcome;
    });
    if (answer !== undefined && refresh === 'front') noteChange();
    return answer ?? null;
  }
  return [sendOnce, sending] as const;
}
