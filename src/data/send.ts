import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { useContext, useRef, useState } from 'react';
import { within } from '@/platform/turns';
import { tell } from '@/ui/dialogs';
import { toast } from '@/ui/toast';
import { DataOwner, explain, refusal } from './ask';
import { line, noteChange, outdate } from './changes';
import { LOOK } from './server';

/** A title and a text; the server's own message stands in place of the text when there is one, unless the text is to stay. */
type Told = [title: string, text?: string, keep?: 'always'];

export type Outcome = {
  /** Nothing is said after a success without it. */
  done?: Told;
  refused: Told;
  /** When no answer came; as `refused` without it. */
  failed?: Told;
  /** An alert that must be closed, one with the message as its title, a toast with title and text, or a toast with one line. */
  as?: 'alert' | 'title' | 'toast' | 'line';
  /** How long an answer may take, in milliseconds, where a minute is too short. */
  patience?: number;
  /** How long a toast stands, in milliseconds. */
  time?: number;
  /** Whether an answer with errors says no, or counts as none. */
  errors?: 'refused';
  /** Where the server's `error` tells the reason, and its `message` only that there is one. */
  reason?: 'error';
  /** Only after an answer that says no: after a lost one the change may have been made. */
  onRefused?: () => unknown;
  /** Looks after a lost answer whether the change was made all the same. Then it counts as done. */
  arrived?: Look;
};
/** Gives whether something is there, and fails when nobody can tell. */
type Look = () => Promise<unknown>;

/** What to say of a lost answer to a change that must not be made twice. */
export const NO_ANSWER = 'No answer came. It may have been saved all the same: please check before you try again.';
export const UNSURE: Outcome['refused'] = ['Not confirmed', NO_ANSWER, 'always'];

/** Tells an outcome in a screen's words. */
export function say(
  kind: 'success' | 'error',
  told: Told,
  message: string | undefined,
  { as = 'alert', time }: Outcome,
) {
  const [title, own, keep] = told;
  const text = keep ? own : message || own;
  if (as === 'alert') tell(title, text);
  else if (as === 'title') tell(text || title);
  else if (as === 'toast') toast(kind, title, text, time);
  else toast(kind, text || title, undefined, time);
}

/** What most changes are answered with. */
type Verdict = { success?: boolean | null; message?: string | null; error?: string | null };

/** What has become of a change. Neither done nor refused means that nobody knows. */
type Fate<Root> = {
  root?: (Root & Verdict) | null;
  error?: ErrorLike;
  says?: boolean | null;
  done: boolean;
  /** The phone had no line from the beginning to the end: nothing has gone out. */
  unsent?: boolean;
  /** No answer came, and the server could not be looked at either. */
  unsure?: boolean;
};

export const isRefused = ({ says, error }: Fate<unknown>, words?: Outcome) =>
  says === false || (words?.errors === 'refused' && CombinedGraphQLErrors.is(error));

/** The person has gone, and the next one must not read the outcome. */
export const isOver = ({ error }: Fate<unknown>) => error?.name === 'AbortError';

/** Sends a change without a word. */
export function useChange<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  patience?: number,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  return async (variables: Vars): Promise<Fate<Root>> => {
    const wasCut = line.isCut;
    const { data, error } = await client
      .mutate({
        mutation: mutation as TypedDocumentNode<Data, OperationVariables>,
        variables,
        context: { owner, fetchOptions: { patience } },
      })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    outdate();
    const root = Object.entries(data ?? {}).find(([name]) => name !== '__typename')?.[1] as Fate<Root>['root'];
    // A null says neither yes nor no.
    const says = root && typeof root === 'object' && 'success' in root ? (root.success ?? null) : undefined;
    const done = !error && root != null && (says ?? says === undefined);
    return { root, error, says, done, unsent: wasCut && line.isCut && isLost({ done, error }) };
  };
}

/** No answer came at all. */
const isLost = ({ done, error }: Fate<unknown>) => !done && error !== undefined && !CombinedGraphQLErrors.is(error);

/** A change after a look for it, where its answer leaves that open. */
async function lookedFor<Root>(fate: Fate<Root>, look: Look | undefined): Promise<Fate<Root>> {
  if (!look || fate.done || fate.unsent || fate.says === false || isOver(fate)) return fate;
  return within(look(), LOOK).then(
    (there) => ({ ...fate, done: Boolean(there) }),
    (error: ErrorLike) => (isOver({ error, done: false }) ? { ...fate, error } : { ...fate, unsure: isLost(fate) }),
  );
}

/** One piece of work at a time; what comes meanwhile is not begun. */
export function useAlone() {
  const running = useRef(false);
  const [busy, setBusy] = useState(false);
  async function alone<Result>(work: () => Promise<Result>) {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    return work().finally(() => {
      running.current = false;
      setBusy(false);
    });
  }
  return [alone, busy] as const;
}

/** Tells what has become of a change, and gives the answer's root field if it was made. */
export function report<Root>(fate: Fate<Root>, words?: Outcome) {
  const { root, error, done } = fate;
  if (isOver(fate)) return null;
  if (done) {
    if (words?.done) say('success', words.done, root?.message ?? undefined, words);
    return (root ?? {}) as Root;
  }
  if (!words) return null;
  const refused = isRefused(fate, words);
  if (refused || !error) {
    const reason = words.reason && root?.[words.reason];
    const message = reason || root?.message || root?.error || (error && explain(error, ''));
    say('error', words.refused, message, words);
    if (refused) words.onRefused?.();
  } else say('error', words.failed ?? words.refused, explain(error, ''), words);
  return null;
}

/** What is different this time. */
type Sending = {
  refresh?: 'front' | 'none';
  words?: Outcome;
  /** Instead of that of the words, for what may have stood there before: an answer with errors says no then. */
  arrived?: Look;
};

/**
 * Sends a change and tells the outcome in the screen's words. `send` gives the answer's root field, or null when the change was not
 * made: errors, a missing root field and `success: false` are refusals, since nothing of that throws by itself. `sendAll` sends
 * several at once without a word, and says of each whether it was made, whether its answer got lost, and why the server refused it.
 * Then the screen in front is asked for again, whatever has become of the change, without anyone waiting for it.
 */
export function useSend<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words?: Outcome,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const change = useChange(mutation, words?.patience);
  const [alone, sending] = useAlone();

  async function send(
    variables: Vars,
    { refresh = 'front', words: own = words, arrived }: Sending = {},
  ): Promise<Root | null> {
    const fate = await alone(async () => {
      const first = await change(variables);
      return arrived && CombinedGraphQLErrors.is(first.error) ? first : lookedFor(first, arrived ?? own?.arrived);
    });
    if (!fate) return null;
    const answer = report<Root>(fate, fate.unsure ? { refused: UNSURE, as: own?.as } : own);
    if (refresh === 'front' && !isOver(fate)) noteChange();
    return answer;
  }
  async function sendAll(all: readonly Vars[], arrived?: (at: number) => Promise<unknown>) {
    const fates =
      (await alone(async () => {
        const first = await Promise.all(all.map(change));
        return Promise.all(
          first.map((fate, at) => (arrived && isLost(fate) ? lookedFor(fate, () => arrived(at)) : fate)),
        );
      })) ?? [];
    if (fates.length) noteChange();
    return all.map((_, at) => {
      const fate: Fate<Root> = fates[at] ?? { done: false };
      const { done, unsure, root, error } = fate;
      return {
        done,
        lost: isLost(fate),
        unsure,
        over: isOver(fate),
        reason: done ? undefined : root?.message || refusal(error),
      };
    });
  }
  return [send, sending, sendAll] as const;
}
