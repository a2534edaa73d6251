import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { useContext } from 'react';
import { within } from '@/platform/turns';
import { tell } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { useAlone } from '@/ui/useAlone';
import { DataOwner, explain } from './ask';
import type { Begin } from './begin';
import { LOOK, noteChange, outdate } from './changes';
import { line } from './line';
import { signInNumber, stands } from './signIn';

/** A title and a text. The server's message replaces the text if there is one, unless `keep` is set. */
type Told = [title: string, text?: string, keep?: 'always'];

export type Outcome = {
  /** What a success says. Without `done`, a success says nothing. */
  done?: Told;
  refused: Told;
  /** What is said when no answer came. Without `failed`, that is `refused`. */
  failed?: Told;
  /** Whom or what the change was about, on a line below the text: the screen may show another person by then. */
  name?: string;
  /** An alert with title and text, an alert with the message as its title, a toast with title and text, or a toast with one line. */
  as?: 'alert' | 'title' | 'toast' | 'line';
  /** How long a toast shows, in milliseconds. */
  time?: number;
  /** Counts an answer with errors as a refusal. Otherwise it counts as no answer. */
  errors?: 'refused';
  /** Takes the reason of a refusal from the answer's `error`, where its `message` only says that there is one. */
  reason?: 'error';
  /** Runs after a refusal. It doesn't run after a lost answer, since the change may have been made then. */
  onRefused?: () => unknown;
};

/** Said after a lost answer if a second try is safe: the app looks at the server first, or the same change twice does no harm. */
export const NO_ANSWER =
  'No answer came, so nobody knows yet whether this was done. You can safely try again: it will not be done twice.';
export const UNSURE: Outcome['refused'] = ['Not confirmed', NO_ANSWER, 'always'];

/** Said after a press on something that somebody else has changed since it was shown. */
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

/** The fields that most changes are answered with. */
type Verdict = { success?: boolean | null; message?: string | null; error?: string | null };

/** What has become of a change. If it is neither done nor refused, nobody knows. */
export type Fate<Root> = {
  root?: (Root & Verdict) | null;
  error?: ErrorLike;
  /** The answer's `success`. Null says neither yes nor no, and undefined means that the answer has no such field. */
  says?: boolean | null;
  done: boolean;
  /** The change has certainly not reached the school, such as from a phone that had no connection all the time. */
  unsent?: boolean;
  /** No answer came, and the app could not find out whether the change was made either. */
  unsure?: boolean;
  /** The number of the sign-in in which it was sent. */
  signIn?: number;
};

export const isRefused = ({ says, error }: Fate<unknown>, words?: Outcome) =>
  says === false || (words?.errors === 'refused' && CombinedGraphQLErrors.is(error));

/** Whether the person needs no message: they left the form before the change was sent, or the sign-in has ended. */
export const isOver = ({ error, signIn = signInNumber() }: Pick<Fate<unknown>, 'error' | 'signIn'>) =>
  error?.name === 'AbortError' || !stands(signIn);

/**
 * Gives a function that sends a change and shows no message. It gives up after `patience` milliseconds without an answer; by default
 * after a minute.
 */
export function useChange<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  patience?: number,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  return async (variables: Vars, time = patience): Promise<Fate<Root>> => {
    const [wasCut, signIn] = [line.isCut, signInNumber()];
    const { data, error } = await client
      .mutate({
        mutation: mutation as TypedDocumentNode<Data, OperationVariables>,
        variables,
        context: { owner, fetchOptions: { patience: time } },
      })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    outdate();
    const root = Object.entries(data ?? {}).find(([name]) => name !== '__typename')?.[1] as Fate<Root>['root'];
    const says = root && typeof root === 'object' && 'success' in root ? (root.success ?? null) : undefined;
    // A change that was made is answered with an object or `success: true`, even if another part of the answer has failed.
    const done = says ?? (says === undefined && root != null);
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

/** Whether the error says that the school did nothing with the request, such as without a valid sign-in (src/core/tokens.ts). */
const isUnsent = (error: (ErrorLike & { unsent?: boolean }) | undefined) => error?.unsent === true;

/**
 * Whether the answer leaves open if the change was made: none came, it says neither yes nor no, or the school's server broke down, perhaps
 * after it stored the change. Any other error is a refusal.
 */
export const isOpen = ({ done, unsent, says, error }: Fate<unknown>) =>
  !done &&
  !unsent &&
  says !== false &&
  (!CombinedGraphQLErrors.is(error) ||
    error.errors.some(
      ({ message, extensions }) =>
        extensions?.code === 'INTERNAL_SERVER_ERROR' || /internal server error/i.test(message),
    ));

/**
 * For a look at the school that has failed. Without a connection or a sign-in the error is thrown again. Any other answer only doesn't tell
 * what the app wants to know, and gives undefined.
 */
export function unlessAnswered(error: ErrorLike): undefined {
  if (['TypeError', 'TimeoutError', 'AbortError'].includes(error.name) || isUnsent(error)) throw error;
}

/** No answer came at all. */
export const isLost = ({ done, error }: Fate<unknown>) =>
  !done && error !== undefined && !CombinedGraphQLErrors.is(error);

/** Asks the school whether something is so. Only false means no: without a value, such as when a list is missing, nobody can tell. */
type Look = () => Promise<unknown>;

/** Finds out at the server whether a change was made, if its answer leaves that open. */
export async function lookedFor<Root>(fate: Fate<Root>, look?: Look): Promise<Fate<Root>> {
  if (!isOpen(fate) || isOver(fate)) return fate;
  const isThere = look && (await within(look(), LOOK).catch(() => undefined));
  if (isThere) return { ...fate, done: true, root: undefined };
  return isThere === false ? fate : { ...fate, unsure: isLost(fate) };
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
    const message =
      (words.reason && root?.[words.reason]) || root?.message || root?.error || (error && explain(error, ''));
    say('error', words.refused, message, words);
    if (refused) words.onRefused?.();
  } else say('error', words.failed ?? words.refused, explain(error, ''), words);
  return null;
}

/** The options of a single call of `send`. */
type Sending = {
  /** Whether the screen in front asks the server again afterwards, as it does by default. */
  refresh?: 'front' | 'none';
  words?: Outcome;
  /** Whether the school has the change, for when no answer came. Only where a second change would do harm, such as a second punch. */
  arrived?: Look;
  /** Whether the school still has what the person saw. If not, nothing is sent, and the person is told and sees the new state. */
  unchanged?: Look;
  /** The `begin` of a form. It stops the change if the person has left the form before it goes out. */
  begin?: Begin;
};

/**
 * Sends a change and tells the outcome in the screen's words. `send` gives the answer's root field, or null if the change was not
 * made. Afterwards the screen in front asks the server again. `send` doesn't wait for the new answer. A press on a row must, since the
 * row shows its old state until then: `send(…).then(renewed)`.
 */
export function useSend<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words?: Outcome,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const change = useChange(mutation);
  const [alone, sending] = useAlone();

  async function changeOnce(variables: Vars, { arrived, unchanged, begin }: Sending): Promise<Fate<Root>> {
    // Nothing has been sent yet, so this look may take as long as any question. If the school doesn't tell, the change may go out.
    const isSame = await (unchanged && within(unchanged(), 2 * LOOK).catch(unlessAnswered));
    if (isSame === false) return { done: false, says: false, error: new Error(CHANGED) };
    begin?.();
    // A slow answer is worth waiting for, unless the app can soon find out by itself.
    return lookedFor(await change(variables, arrived ? LOOK : 2 * LOOK), arrived);
  }
  async function send(
    variables: Vars,
    { refresh = 'front', words: own = words, ...looks }: Sending = {},
  ): Promise<Root | null> {
    const signIn = signInNumber();
    const fate = await alone(async () => ({
      signIn,
      ...(await changeOnce(variables, looks).catch((error: ErrorLike): Fate<Root> => ({ error, done: false }))),
    }));
    if (!fate) return null;
    const answer = report<Root>(fate, fate.unsure && own ? { refused: UNSURE, as: own.as, name: own.name } : own);
    if (refresh === 'front' && !isOver(fate)) noteChange();
    return answer;
  }
  return [send, sending] as const;
}
