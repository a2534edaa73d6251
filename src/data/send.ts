import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { useContext, useRef } from 'react';
import { within } from '@/platform/turns';
import { tell } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { useAlone } from '@/ui/useAlone';
import { DataOwner, explain, refusal } from './ask';
import type { Begin } from './begin';
import { LOOK, noteChange, outdate } from './changes';
import { line } from './line';
import { signInNumber, stands } from './signIn';

/** A title and a text; the server's own message stands in place of the text when there is one, unless the text is to stay. */
type Told = [title: string, text?: string, keep?: 'always'];

export type Outcome = {
  /** Nothing is said after a success without it. */
  done?: Told;
  refused: Told;
  /** When no answer came; as `refused` without it. */
  failed?: Told;
  /** What it is about, below the text, where another one may stand on the screen by now. */
  name?: string;
  /** An alert that must be closed, one with the message as its title, a toast with title and text, or a toast with one line. */
  as?: 'alert' | 'title' | 'toast' | 'line';
  /** How long a toast stands, in milliseconds. */
  time?: number;
  /** Whether an answer with errors says no, or counts as none. */
  errors?: 'refused';
  /** Where the server's `error` tells the reason, and its `message` only that there is one. */
  reason?: 'error';
  /** Only after an answer that says no: after a lost one the change may have been made. */
  onRefused?: () => unknown;
};

/** What to say of a lost answer where the app looks at the server before it makes the change once more, or twice is as good as once. */
export const NO_ANSWER =
  'No answer came, so nobody knows yet whether it was saved. You can safely try again: it will not be saved twice.';
export const UNSURE: Outcome['refused'] = ['Not confirmed', NO_ANSWER, 'always'];

/** What to say where somebody presses on something that is not as it stands there any more. */
export const CHANGED = 'This has changed in the meantime. Please look at it again.';

/** Tells an outcome in a screen's words. */
export function say(
  kind: 'success' | 'error',
  told: Told,
  message: string | undefined,
  { as = 'alert', time, name }: Outcome,
) {
  const [title, own, keep] = told;
  const text = keep ? own : message || own;
  if (as === 'alert') tell(title, joinParts([text, name], '\n'));
  else if (as === 'title') tell(text || title, name);
  else if (as === 'toast') toast(kind, title, joinParts([text, name], '\n'), time);
  else toast(kind, text || title, name, time);
}

/** What most changes are answered with. */
type Verdict = { success?: boolean | null; message?: string | null; error?: string | null };

/** What has become of a change. Neither done nor refused means that nobody knows. */
export type Fate<Root> = {
  root?: (Root & Verdict) | null;
  error?: ErrorLike;
  says?: boolean | null;
  done: boolean;
  /** Nothing has reached the school, such as from a phone that had no line from the beginning to the end. */
  unsent?: boolean;
  /** Why the server could not be looked at. */
  unseen?: ErrorLike;
  /** Besides, no answer came. */
  unsure?: boolean;
  /** The number of the sign-in in which it was sent. */
  signIn?: number;
};

export const isRefused = ({ says, error }: Fate<unknown>, words?: Outcome) =>
  says === false || (words?.errors === 'refused' && CombinedGraphQLErrors.is(error));

/** The person has gone, and the next one must not read the outcome. */
export const isOver = ({ error, signIn = signInNumber() }: Pick<Fate<unknown>, 'error' | 'signIn'>) =>
  error?.name === 'AbortError' || !stands(signIn);

/**
 * Sends a change without a word. `patience` is how long nothing may have come of an answer, in milliseconds. Without it that is a minute,
 * since to give up means not to know, but no longer than a look where one tells what has become of the change.
 */
export function useChange<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  patience?: number,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  return async (variables: Vars, isLookedFor = false): Promise<Fate<Root>> => {
    const [wasCut, signIn] = [line.isCut, signInNumber()];
    const { data, error } = await client
      .mutate({
        mutation: mutation as TypedDocumentNode<Data, OperationVariables>,
        variables,
        context: { owner, fetchOptions: { patience: patience ?? (isLookedFor ? LOOK : undefined) } },
      })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    outdate();
    const root = Object.entries(data ?? {}).find(([name]) => name !== '__typename')?.[1] as Fate<Root>['root'];
    // A null says neither yes nor no.
    const says = root && typeof root === 'object' && 'success' in root ? (root.success ?? null) : undefined;
    // A yes counts, whatever else has failed beside it.
    const done = says ?? (says === undefined && !error && root != null);
    return {
      root,
      error,
      says,
      done,
      unsent: isUnsent(error) || (wasCut && line.isCut && isLost({ done, error })),
      signIn,
    };
  };
}

/** Whoever sends it says so of a request that the school has refused to look at, such as without a sign-in. */
export const isUnsent = (error: (ErrorLike & { unsent?: boolean }) | undefined) => error?.unsent === true;
/** No answer came at all. */
const isLost = ({ done, error }: Fate<unknown>) => !done && error !== undefined && !CombinedGraphQLErrors.is(error);

/** The school may still be at work on it. */
const isLate = ({ error }: Fate<unknown>) => error?.name === 'TimeoutError';

/** A change after a look for it, unless it was made without any doubt. What is refused may be so because it is made already. */
async function lookedFor<Root>(fate: Fate<Root>, look: Look | undefined, time = LOOK): Promise<Fate<Root>> {
  if (!look || fate.unsent || (fate.done && !fate.error) || isOver(fate)) return fate;
  return within(look(), time).then(
    // What the server says of a refusal doesn't fit a change that is there.
    (there) => (there ? { ...fate, done: true, root: fate.done ? fate.root : undefined } : { ...fate, done: false }),
    (error: ErrorLike) => (isOver({ error }) ? { ...fate, error } : { ...fate, unseen: error, unsure: isLost(fate) }),
  );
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
    // Where the school said yes, its words are of a success.
    const no = fate.says ? undefined : root;
    const message = (words.reason && no?.[words.reason]) || no?.message || no?.error || (error && explain(error, ''));
    say('error', words.refused, message, words);
    if (refused) words.onRefused?.();
  } else say('error', words.failed ?? words.refused, explain(error, ''), words);
  return null;
}

/** How many of several changes are on their way together: a phone would let more of them wait until their time has run out. */
const AT_ONCE = 6;

type Look = () => Promise<unknown>;

/** What is different this time. */
type Sending = {
  refresh?: 'front' | 'none';
  words?: Outcome;
  /** Gives whether the school has it as it was sent, and fails when nobody can tell. It decides, unless the answer is a plain yes. */
  arrived?: Look;
  /** Nothing goes out, and nothing is said, where somebody else has done the same: a second one would go beyond it. */
  looksFirst?: boolean;
  /** Gives whether the school still has what the person saw. Nothing goes out over anything else: it is shown, and the person told. */
  unchanged?: Look;
  /** From the form: whoever leaves it before stops this. */
  begin?: Begin;
};

/**
 * Sends a change and tells the outcome in the screen's words. `send` gives the answer's root field, or null when the change was not
 * made: errors, a missing root field and `success: false` are refusals, since nothing of that throws by itself. `sendAll` sends
 * several without a word, and says of each whether it was made, whether its answer got lost, and why the server refused it.
 * Then the screen in front is asked for again, whatever has become of the change. Only the press on a row waits for that, with `renewed`.
 */
export function useSend<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words?: Outcome,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const change = useChange(mutation);
  const [alone, sending] = useAlone();
  /** The last one, while it may be there or still arrive. */
  const open = useRef<string>(undefined);

  async function changeOnce(variables: Vars, { arrived, looksFirst, unchanged, begin }: Sending) {
    const isOpen = open.current === JSON.stringify(variables);
    if (arrived && (looksFirst || isOpen)) {
      const before = await lookedFor<Root>({ done: false, signIn: signInNumber() }, arrived);
      if (before.done && !isOpen) return noteChange();
      const error = before.error ?? before.unseen;
      if (before.done || error) return { ...before, error, unsure: !before.done && isOpen };
    }
    if (unchanged) {
      // Nothing has gone out yet, so a slow school has as long for it as for any question.
      const before = await lookedFor<Root>({ done: false, signIn: signInNumber() }, unchanged, 2 * LOOK);
      if (!before.done) return { ...before, error: before.error ?? before.unseen ?? new Error(CHANGED), unsure: false };
    }
    begin?.();
    return lookedFor(await change(variables, !!arrived), arrived);
  }
  async function send(
    variables: Vars,
    { refresh = 'front', words: own = words, ...looks }: Sending = {},
  ): Promise<Root | null> {
    const fate = await alone(() =>
      changeOnce(variables, looks).catch((error: ErrorLike): Fate<Root> => ({ error, done: false })),
    );
    if (!fate) return null;
    open.current = fate.unsure || isLate(fate) ? JSON.stringify(variables) : undefined;
    const answer = report<Root>(fate, fate.unsure ? { refused: UNSURE, as: own?.as, name: own?.name } : own);
    if (refresh === 'front' && !isOver(fate)) noteChange();
    return answer;
  }
  async function sendAll(all: readonly Vars[], arrived?: (at: number) => Promise<unknown>) {
    const fates =
      (await alone(async () => {
        const first: Promise<Fate<Root>>[] = [];
        for (const [at, variables] of all.entries())
          first[at] = Promise.resolve(first[at - AT_ONCE]).then((before) =>
            // On a dead line the next ones would wait in vain.
            before && isLost(before) ? before : change(variables, true),
          );
        return Promise.all(
          // Who is refused may have had the same mark before.
          (await Promise.all(first)).map((fate, at) =>
            arrived && isLost(fate) ? lookedFor(fate, () => arrived(at)) : fate,
          ),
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
