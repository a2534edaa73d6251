import type { ErrorLike, OperationVariables, TypedDocumentNode, WatchQueryFetchPolicy } from '@apollo/client';
import { CombinedGraphQLErrors, ServerError, ServerParseError } from '@apollo/client/errors';
import { useApolloClient, useQuery } from '@apollo/client/react';
import { NavigationContext } from 'expo-router/build/react-navigation/core/NavigationContext';
import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, AppState, View, type ViewStyle } from 'react-native';
import { within } from '@/platform/turns';
import { line, lostReload, noteChange, outdate, useAfterChange } from './changes';
import { tell } from './dialogs';
import { ErrorScreen, type Failure, FailureCard, FailureLine } from './ErrorScreen';
import { toast } from './toast';
import { Colors, Spacing } from './tokens';

/** A request that was cut off because the cache was emptied: the same goes out anew. Its text is for developers. */
const isCutOff = (error: ErrorLike | undefined) => error?.name === 'Invariant Violation';

/** What went wrong, in words for the person in front of the screen. */
export function explain(error: ErrorLike | undefined, fallback = 'Something went wrong. Please try again.') {
  if (CombinedGraphQLErrors.is(error)) return error.errors[0]?.message || fallback;
  if (ServerError.is(error) || ServerParseError.is(error))
    return 'The school server is not answering properly. Please try again in a moment.';
  if (error?.name === 'TypeError') return 'No connection. Please check the internet and try again.';
  return (!isCutOff(error) && error?.message) || fallback;
}

/** What the server says when it refuses an answer, which may be an empty text; nothing after any other failure. */
export const refusal = (error: ErrorLike | undefined) =>
  CombinedGraphQLErrors.is(error) && error.errors.every((one) => one.extensions?.code === 'REFUSED')
    ? error.errors[0]?.message
    : undefined;

/** Whose screen this is. Rows held over a reload never pass from one owner to the next, nor is a change sent for the wrong one. */
export const DataOwner = createContext<string | number | undefined>(undefined);
/** The id of the person who is signed in, who is the same after the next sign-in. */
export const DataPerson = createContext('');
/** Changes with every choice of another year: the years belong to every question, as the owner does. */
export const DataYears = createContext('');

/** What a reload has brought, for a look that must not take a failure for "nothing there". */
export async function loaded<Data>(reload: Promise<{ data?: Data; error?: ErrorLike }>) {
  const { data, error } = await reload;
  if (!data) throw error ?? new Error();
  return data;
}

/** What names a question beside its variables. */
export const useAsker = () => `${useContext(DataOwner) ?? ''} ${useContext(DataYears)}`;

export type Question<Data, Vars extends OperationVariables> = {
  query: TypedDocumentNode<Data, Vars>;
  variables?: NoInfer<Vars>;
  /** Nothing is asked while it is set, and there is no data. */
  skip?: boolean;
  /** From the cache at once and then from the server, unless told otherwise. */
  fetchPolicy?: WatchQueryFetchPolicy;
  /** Errors beside an answer make all of it a failure: half a list would read as a whole one. */
  whole?: boolean;
  /** The server may answer null: there is none, such as no routine yet. From other questions a null is a failure. */
  orNull?: boolean;
  /** No change that somebody makes in the app can alter the answer, so that none asks for it again. */
  steady?: boolean;
  /** Asks again after so many milliseconds, for as long as the screen is in front. */
  every?: number;
};

/** What `useAsk` does, but for the questions after a change. */
export function useQuestion<Data, Vars extends OperationVariables>({
  query,
  variables,
  skip = false,
  fetchPolicy = 'cache-and-network',
  whole,
  orNull,
  steady,
  every,
}: Question<Data, Vars>) {
  const client = useApolloClient();
  const asker = useAsker();
  const navigation = useContext(NavigationContext);
  const document = query as TypedDocumentNode<Data, OperationVariables>;
  const result = useQuery(document, {
    variables,
    skip,
    fetchPolicy,
    context: { whole, orNull, steady },
    pollInterval: every,
    skipPollAttempt: () => AppState.currentState === 'background' || navigation?.isFocused() === false,
  });
  const question = JSON.stringify([asker, variables]);
  const years = useContext(DataYears);
  const [held, hold] = useState<{ query: unknown; question: string; years: string; data: Data }>();
  const isHeld = held?.query === query && held.question === question;
  // Until the cache is emptied after a change of year, the answer of the former one still lies there.
  const isFormer = held !== undefined && held.years !== years && held.data === result.data;

  const isSaved = result.error && fetchPolicy !== 'network-only' && fetchPolicy !== 'no-cache';
  const answer = result.data ?? (isSaved ? client.readQuery({ query: document, variables }) : undefined);
  const fresh = skip || isFormer ? undefined : ((answer ?? undefined) as Data | undefined);
  if (fresh && !(isHeld && held.data === fresh)) hold({ query, question, years, data: fresh });
  const data = fresh ?? (!skip && isHeld ? held.data : undefined);
  const error = isCutOff(result.error) ? undefined : result.error;
  const loading = !skip && (result.loading || isFormer || error !== result.error);

  // Rows that come back bring no error along, and are as old as before.
  const [old, setOld] = useState<ErrorLike>();
  const { observable } = result;
  useEffect(() => {
    const listener = lostReload.subscribe(() => setOld(observable.getCurrentResult().error));
    return () => listener.unsubscribe();
  }, [observable]);
  if (old && result.loading) setOld(undefined);
  return {
    data,
    error: skip ? undefined : (error ?? old),
    loading,
    /** There is nothing to show. A question that was never asked has not failed. */
    failed: !skip && !loading && !data,
    refetch: () => result.refetch(),
  };
}

/**
 * Asks the server. `data` are the freshest rows there are: they outlive a reload of the same question, also one that fails. `loading`
 * means that a request is on its way. After a change that `useSend` made it asks again: at once in the screen in front, else when
 * the screen comes to the front.
 */
export function useAsk<Data, Vars extends OperationVariables>(question: Question<Data, Vars>) {
  const asked = useQuestion(question);
  useAfterChange(asked, !question.skip && !question.steady);
  return asked;
}

export type Answer = {
  error: ErrorLike | undefined;
  loading: boolean;
  failed: boolean;
  refetch: () => Promise<unknown>;
};

/** What a view that needs several answers says when some failed, and the way to ask for all of those again. */
export function failureOf(...answers: readonly Answer[]) {
  const lost = answers.filter((one) => one.failed);
  if (!lost.length) return undefined;
  return { text: explain(lost[0]?.error), onRetry: () => Promise.all(lost.map((one) => one.refetch())) };
}

/** What `useAsk` gives, for pieces that need not know what was asked. */
export type Asked<Data = unknown> = Answer & { data: Data | undefined };

type OutdatedProps = { asked: Omit<Answer, 'failed'>; text?: string; of?: string; style?: ViewStyle };

/** Over rows or figures whose last reload has failed: what went wrong, until there is another answer. */
export function Outdated({ asked: { error, loading, refetch }, text, of, style }: OutdatedProps) {
  const [last, setLast] = useState(error);
  if (!loading && last !== error) setLast(error);
  return last ? (
    <View style={style}>
      <FailureLine text={text ?? explain(last)} onRetry={refetch} of={of} />
    </View>
  ) : null;
}

type Views<Data> = {
  children: (data: Data, answer: Answer) => ReactNode;
  /** The failure as a card inside a section instead of a whole screen. */
  card?: boolean;
  waiting?: ReactNode;
  /** The screen's own words for a failure. */
  failure?: Failure;
};

/** What `Load` shows, for a question that several parts of a screen need. */
export function Answered<Data>({
  asked: { data, ...answer },
  children,
  card = false,
  waiting = <Waiting />,
  failure,
}: Views<Data> & { asked: Asked<Data> }) {
  if (data)
    return (
      <>
        <Outdated asked={answer} style={card ? undefined : { padding: Spacing.base, paddingBottom: 0 }} />
        {children(data, answer)}
      </>
    );
  if (!answer.failed) return waiting;
  const View = card ? FailureCard : ErrorScreen;
  return <View onRetry={answer.refetch} text={explain(answer.error)} {...failure} />;
}

/** Waiting, failure with "Try Again", or the view of the answer. */
export function Load<Data, Vars extends OperationVariables>({
  children,
  card,
  waiting,
  failure,
  ...question
}: Question<Data, Vars> & Views<Data>) {
  return (
    <Answered asked={useAsk(question)} card={card} waiting={waiting} failure={failure}>
      {children}
    </Answered>
  );
}

/** A number out of an answer: "…" until it is known, "—" when it could not be loaded. */
export const figure = ({ data, loading }: Asked, count: number) => (data ? String(count) : loading ? '…' : '—');

export const Waiting = ({ color = Colors.primary }: { color?: string }) => (
  <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.xl }}>
    <ActivityIndicator aria-label="Loading" color={color} />
  </View>
);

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

/** How long a look at the server may take: somebody waits for it with a finished message, perhaps since a lost answer. */
export const LOOK = 15_000;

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
