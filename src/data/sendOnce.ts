import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useContext, useEffect } from 'react';
import { ask } from '@/ui/dialogs';
import { DataOwner, DataPerson } from './ask';
import { noteChange } from './changes';
import { isOver, isRefused, type Outcome, report, say, UNSURE, useAlone, useChange } from './send';
import { nameOf, type Server, useServer } from './server';
import { aboutIn, type Before, digest, unansweredOf } from './unanswered';

const MAYBE = 'The same was sent before, and may have been saved.';

export type Once<Vars> = {
  /** What makes two messages the same one, where their variables don't. */
  same?: (variables: Vars) => unknown;
  /** The ids of all at the server that say the same: one that was not there before is the message. Nothing when that can't be learnt. */
  find?: (variables: Vars, server: Server) => Promise<readonly (string | null)[] | null | undefined>;
  /** What `find` goes by, where that is less than the message. */
  about?: (variables: Vars) => unknown;
  /** Instead of `find`, for what holds or doesn't, such as a like: whether it does. */
  holds?: (variables: Vars, server: Server) => Promise<boolean | null | undefined>;
  /** For a message that is made of what `find` gives and changes it, as a payment is of charges. */
  over?: {
    /** What the person saw. Nothing goes out over anything else, and who has seen the first one there may mean a second. */
    seen: readonly string[];
    changed: Outcome['refused'];
    /** Whether the message is there, by what was before and is now; nothing when nobody can tell. */
    compare: (before: readonly string[], now: readonly string[], variables: Vars) => boolean | undefined;
  };
  /** "Pay", for the question whether to do so again. */
  verb?: string;
  /** What may have happened after a lost answer, where it is more than that something was saved. */
  maybe?: string;
  /** Only when no earlier one can have arrived. */
  onRefused?: (variables: Vars) => unknown;
};

/** What is on its way, also from screens that are closed by now. */
const flights = new Map<string, Promise<unknown>>();
/** What this phone has sent lately: the lists that it remembers may be older. */
const recent = new Set<string>();

/**
 * `useSend` for what must not arrive twice. A message is known from before it goes out until its outcome is, also after a restart. The
 * same one again waits for the first while that is on its way; after a lost answer it goes out only if the server doesn't have it.
 * Where nobody can tell, the person is asked.
 */
export function useSendOnce<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words: Outcome,
  { same = (variables) => variables, about = same, find, holds, over, verb = 'Send', maybe, onRefused }: Once<Vars>,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const owner = useContext(DataOwner);
  const person = useContext(DataPerson);
  const server = useServer();
  const screens = useServer({ trustsScreens: true });
  const change = useChange(mutation, words.patience);
  const [alone, sending] = useAlone();
  // So that no press waits for the phone's store.
  useEffect(() => void unansweredOf(person), [person]);

  // What could arrive twice is told in an alert: no other message may take its place before it was read.
  const unsure: Outcome = {
    refused: maybe ? ['Not confirmed', `No answer came. ${maybe}`, 'always'] : UNSURE,
    as: holds && words.as,
  };
  const isOther = (state: Before) => over?.seen.join() !== state?.join();

  async function look(variables: Vars, asked = server) {
    const found = await (holds ?? find)?.(variables, asked);
    if (found == null) throw new Error();
    return typeof found === 'boolean' ? (found ? ['it'] : []) : found.map(String);
  }
  /** Without a line nothing goes out at all. What the server won't show is asked about later. */
  const lookBefore = async (name: string, variables: Vars) =>
    holds
      ? []
      : look(variables, over || recent.has(aboutIn(name)) ? server : screens).catch((error: ErrorLike) => {
          if (over || error.name === 'TypeError' || error.name === 'AbortError') throw error;
          return null;
        });
  /** Whether a message is there, nothing when nobody can tell, or why the server doesn't. */
  const seek = async (variables: Vars, before: Before): Promise<boolean | undefined | ErrorLike> =>
    before
      ? look(variables).then(
          (now) => (over ? over.compare(before, now, variables) : now.some((id) => !before.includes(id))),
          (error: ErrorLike) => error,
        )
      : undefined;

  async function once(name: string, variables: Vars): Promise<Root | null> {
    const unanswered = await unansweredOf(person);
    function arrived() {
      recent.add(aboutIn(name));
      unanswered.settle(name);
      return report<Root>({ root: {} as Root, done: true }, words);
    }
    const earlier = unanswered.get(name);
    if (earlier !== undefined) {
      const there = await seek(variables, earlier);
      if (typeof there === 'object') return report<Root>({ error: there, done: false }, unsure);
      if (there && !(over && isOther(earlier))) return arrived();
      if (there !== false) {
        const text = there ? 'The same before has arrived.' : (maybe ?? MAYBE);
        if (!(await ask(`${verb} again?`, text, `${verb} Again`))) return there ? arrived() : null;
        unanswered.settle(name);
      }
    }
    const isFirst = earlier === undefined;
    if (unanswered.get(name) === undefined) {
      const before = await lookBefore(name, variables);
      if (over && isOther(before)) {
        say('error', over.changed, undefined, words);
        return null;
      }
      unanswered.note(name, before);
    }

    const fate = await change(variables);
    if (isOver(fate)) return null;
    if (fate.unsent) {
      unanswered.settle(name);
      return report<Root>(fate, words);
    }
    // Whatever the words call an answer with errors: the school may have stored the message before it failed.
    const refused = isRefused(fate);
    // What is refused the second time may be so because the first has arrived.
    const isOpen = !fate.done && !(refused && isFirst);
    const there = isOpen && (await seek(variables, unanswered.get(name) ?? null));
    if (there === true) return arrived();
    if (fate.done) recent.add(aboutIn(name));
    if (fate.done || refused) unanswered.settle(name);
    if (refused && isFirst) onRefused?.(variables);
    return report<Root>(fate, there === false || refused || CombinedGraphQLErrors.is(fate.error) ? words : unsure);
  }

  async function sendOnce(variables: Vars, { refresh = 'front' as 'front' | 'none' } = {}): Promise<Root | null> {
    const name = [about, same]
      .map((part) => digest(`${nameOf(mutation)} ${JSON.stringify(part(variables))}`))
      .join(' ');
    const key = `${owner} ${person} ${name}`;
    const answer = await alone(() => {
      const flight =
        flights.get(key) ??
        once(name, variables)
          .catch((error: ErrorLike) => report<Root>({ error, done: false }, words))
          .finally(() => flights.delete(key));
      flights.set(key, flight);
      return flight as Promise<Root | null>;
    });
    if (answer !== undefined && refresh === 'front') noteChange();
    return answer ?? null;
  }
  return [sendOnce, sending] as const;
}
