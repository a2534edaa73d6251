import type { ErrorLike, OperationVariables, TypedDocumentNode, WatchQueryFetchPolicy } from '@apollo/client';
import { CombinedGraphQLErrors, ServerError, ServerParseError } from '@apollo/client/errors';
import { useApolloClient, useQuery } from '@apollo/client/react';
import type { DocumentNode } from 'graphql';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { ActivityIndicator, AppState, View } from 'react-native';
import { NavigationContext } from '@/platform/router';
import { ErrorScreen, type Failure, FailureCard } from '@/ui/ErrorScreen';
import { Note } from '@/ui/Note';
import { useColor } from '@/ui/palette';
import { Colors, Spacing } from '@/ui/tokens';
import { lostReload, useAfterChange } from './changes';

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

/**
 * The answer to a question, as a screen receives it. The schema allows null in every root field, but a null there counts as no answer,
 * so no screen has to expect one. Only a question that says `orNull` may be answered with null.
 */
export type Received<Data, OrNull extends boolean = false> = OrNull extends true
  ? Data
  : { [Root in keyof Data]: NonNullable<Data[Root]> };

/** Whether no root field is null. */
const isComplete = <Data,>(data: Data | null | undefined): data is Data & Received<Data> =>
  !!data && !Object.values(data).includes(null);

/** What a reload has brought, for a look that must not take a failure for "nothing there". */
export async function loaded<Data>(reload: Promise<{ data?: Data; error?: ErrorLike }>): Promise<Received<Data>> {
  const { data, error } = await reload;
  if (!isComplete(data)) throw error ?? new Error();
  return data;
}

/** What names a question beside its variables. */
export const useAsker = () => `${useContext(DataOwner) ?? ''} ${useContext(DataYears)}`;

export type Question<Data, Vars extends OperationVariables, OrNull extends boolean = false> = {
  query: TypedDocumentNode<Data, Vars>;
  variables?: NoInfer<Vars>;
  /** Nothing is asked while it is set, and there is no data. */
  skip?: boolean;
  /** From the cache at once and then from the server, unless told otherwise. */
  fetchPolicy?: WatchQueryFetchPolicy;
  /** Errors beside an answer make all of it a failure: half a list would read as a whole one. */
  whole?: boolean;
  /** The server may answer null: there is none, such as no routine yet. From other questions a null is a failure. */
  orNull?: OrNull;
  /** No change that somebody makes in the app can alter the answer, so that none asks for it again. */
  steady?: boolean;
  /** Asks again after so many milliseconds, for as long as the screen is in front. */
  every?: number;
};

/** What `useAsk` does, but for the questions after a change. */
export function useQuestion<Data, Vars extends OperationVariables, OrNull extends boolean = false>({
  query,
  variables,
  skip = false,
  fetchPolicy = 'cache-and-network',
  whole,
  orNull,
  steady,
  every,
}: Question<Data, Vars, OrNull>) {
  const client = useApolloClient();
  const asker = useAsker();
  const navigation = useContext(NavigationContext);
  type Answer = Received<Data, OrNull>;
  const document: TypedDocumentNode<Answer, OperationVariables> = query as DocumentNode;
  const result = useQuery(document, {
    variables,
    skip,
    fetchPolicy,
    // What is always to be new waits for no question that went out before it.
    context: { whole, orNull, steady, queryDeduplication: fetchPolicy !== 'no-cache' },
    pollInterval: every,
    skipPollAttempt: () => AppState.currentState === 'background' || navigation?.isFocused() === false,
  });
  const question = JSON.stringify([asker, variables]);
  const years = useContext(DataYears);
  const [held, hold] = useState<{ query: unknown; question: string; years: string; data: Answer }>();
  const isHeld = held?.query === query && held.question === question;
  // Until the cache is emptied after a change of year, the answer of the former one still lies there.
  const isFormer = held !== undefined && held.years !== years && held.data === result.data;

  const isSaved = result.error && fetchPolicy !== 'network-only' && fetchPolicy !== 'no-cache';
  const answer = result.data ?? (isSaved ? client.readQuery({ query: document, variables }) : undefined);
  // The cache may hold a null for another question that says `orNull`. Here it is no answer.
  const isAnswer = orNull || isComplete(answer);
  const fresh = skip || isFormer || !isAnswer ? undefined : ((answer ?? undefined) as Answer | undefined);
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
export function useAsk<Data, Vars extends OperationVariables, OrNull extends boolean = false>(
  question: Question<Data, Vars, OrNull>,
) {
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

type OutdatedProps = { asked: Omit<Answer, 'failed'>; text?: string };

/** Beside rows or figures whose last reload has failed: the page says what went wrong, until there is another answer. */
export function Outdated({ asked: { error, loading, refetch }, text }: OutdatedProps) {
  const [last, setLast] = useState(error);
  if (!loading && last !== error) setLast(error);
  return last ? <Note text={text ?? explain(last)} onRetry={refetch} /> : null;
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
  waiting = <Waiting color={Colors.primary} />,
  failure,
}: Views<Data> & { asked: Asked<Data> }) {
  if (data)
    return (
      <>
        <Outdated asked={answer} />
        {children(data, answer)}
      </>
    );
  if (!answer.failed) return waiting;
  const View = card ? FailureCard : ErrorScreen;
  return <View onRetry={answer.refetch} text={explain(answer.error)} {...failure} />;
}

/** Waiting, failure with "Try Again", or the view of the answer. */
export function Load<Data, Vars extends OperationVariables, OrNull extends boolean = false>({
  children,
  card,
  waiting,
  failure,
  ...question
}: Question<Data, Vars, OrNull> & Views<Received<Data, OrNull>>) {
  return (
    <Answered asked={useAsk(question)} card={card} waiting={waiting} failure={failure}>
      {children}
    </Answered>
  );
}

/** A number out of an answer: "…" until it is known, "—" when it could not be loaded. */
export const figure = ({ data, loading }: Asked, count: number) => (data ? String(count) : loading ? '…' : '—');

export function Waiting({ color: given }: { color?: string }) {
  const color = useColor(given);
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.xl }}>
      <ActivityIndicator aria-label="Loading" color={color} />
    </View>
  );
}
