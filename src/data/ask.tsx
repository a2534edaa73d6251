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
import { halfOf } from './halves';

/** Whether a request was cut off because the cache was emptied. Apollo sends it again, so nobody needs to read this error. */
export const isCutOff = (error: ErrorLike | undefined) => error?.name === 'Invariant Violation';

/** What went wrong, in words for the person in front of the screen. */
export function explain(error: ErrorLike | undefined, fallback = 'Something went wrong. Please try again.') {
  if (CombinedGraphQLErrors.is(error)) return error.errors[0]?.message || fallback;
  if (ServerError.is(error) || ServerParseError.is(error))
    return 'The school server is not answering properly. Please try again in a moment.';
  if (error?.name === 'TypeError') return 'No connection. Please check the internet and try again.';
  return (!isCutOff(error) && error?.message) || fallback;
}

/** The server's words if it has refused to answer, which may be an empty text; undefined after any other failure. */
export const refusal = (error: ErrorLike | undefined) =>
  CombinedGraphQLErrors.is(error) && error.errors.every((one) => one.extensions?.code === 'REFUSED')
    ? error.errors[0]?.message
    : undefined;

/**
 * The sign-in that the screens below belong to. No answer from an earlier sign-in is shown there, and no change is sent for another one.
 */
export const DataOwner = createContext<string | number | undefined>(undefined);
/** The id of the person who is signed in. It is the same again after that person's next sign-in. */
export const DataPerson = createContext('');
/**
 * A text that changes whenever another academic or fiscal year is chosen. It belongs to every question, since the answers depend
 * on the years.
 */
export const DataYears = createContext('');

/**
 * The answer to a question, as a screen receives it. The schema allows null in every root field, but an answer with such a null counts
 * as a failure, so screens need no `?.` for it. Only a question that says `orNull` receives the null.
 */
export type Received<Data, OrNull extends boolean = false> = OrNull extends true
  ? Data
  : { [Root in keyof Data]: NonNullable<Data[Root]> };

/** Whether no root field is null. */
const isComplete = <Data,>(data: Data | null | undefined): data is Data & Received<Data> =>
  !!data && !Object.values(data).includes(null);

/**
 * The answer of a reload, to conclude something from it. It throws if there is none or if a part of it has failed: a failure must not look
 * like an empty answer, and half a list would say that a row isn't there.
 */
export async function loaded<Data>(reload: Promise<{ data?: Data; error?: ErrorLike }>): Promise<Received<Data>> {
  const { data, error } = await reload;
  if (error || !isComplete(data)) throw error ?? new Error();
  return data;
}

/** What a question depends on besides its variables: the sign-in and the years, as text. */
export const useAsker = () => `${useContext(DataOwner) ?? ''} ${useContext(DataYears)}`;

/** What a screen asks the server: a GraphQL query with its variables, and the rules for its answer. */
export type Question<Data, Vars extends OperationVariables, OrNull extends boolean = false> = {
  query: TypedDocumentNode<Data, Vars>;
  variables?: NoInfer<Vars>;
  /** While this is true, nothing is asked, and there is no data. */
  skip?: boolean;
  /** By default a saved answer shows at once, until the new one comes from the server. */
  fetchPolicy?: WatchQueryFetchPolicy;
  /** An answer with errors is a failure as a whole, since half a list would look like a complete one. */
  whole?: boolean;
  /** Null is an answer too, such as when there is no routine yet. For all other questions, null is a failure. */
  orNull?: OrNull;
  /** No change in the app can alter the answer, so the question isn't asked again after one. */
  steady?: boolean;
  /** Asks again each time after this many milliseconds, while the screen is in front. */
  every?: number;
};

/** The same as `useAsk`, but it doesn't ask again after a change. */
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
    // With "no-cache" the answer must be new, so it doesn't come from an equal request that was sent earlier.
    context: { whole, orNull, steady, queryDeduplication: fetchPolicy !== 'no-cache' },
    pollInterval: every,
    skipPollAttempt: () => AppState.currentState === 'background' || navigation?.isFocused() === false,
  });
  const question = JSON.stringify([asker, variables]);
  const years = useContext(DataYears);
  const [held, hold] = useState<{ query: unknown; question: string; years: string; data: Answer }>();
  const isHeld = held?.query === query && held.question === question;
  // After a change of year, the cache holds the old year's answer until the cache is emptied.
  const isFormer = held !== undefined && held.years !== years && held.data === result.data;

  const isSaved = result.error && fetchPolicy !== 'network-only' && fetchPolicy !== 'no-cache';
  const answer = result.data ?? (isSaved ? client.readQuery({ query: document, variables }) : undefined);
  // The cache may hold a null for another question with `orNull`. For a question without `orNull`, that null doesn't count as an answer.
  const isAnswer = orNull || isComplete(answer);
  const half = whole && fetchPolicy !== 'no-cache' ? halfOf(result) : undefined;
  const fresh = skip || isFormer || !isAnswer || half ? undefined : ((answer ?? undefined) as Answer | undefined);
  if (fresh && !(isHeld && held.data === fresh)) hold({ query, question, years, data: fresh });
  const data = fresh ?? (!skip && isHeld ? held.data : undefined);
  const error = isCutOff(result.error) ? undefined : result.error;
  const loading = !skip && (result.loading || isFormer || error !== result.error);

  // When a reload of the whole app fails, the old rows come back from the cache without its error. This state keeps the error.
  const [old, setOld] = useState<ErrorLike>();
  const { observable } = result;
  useEffect(() => {
    const listener = lostReload.subscribe(() => setOld(observable.getCurrentResult().error));
    return () => listener.unsubscribe();
  }, [observable]);
  if (old && result.loading) setOld(undefined);
  return {
    data,
    error: skip ? undefined : (error ?? old ?? (loading ? undefined : half)),
    loading,
    /** There is no answer, and no older one to show. A skipped question has not failed. */
    failed: !skip && !loading && !data,
    refetch: () => result.refetch(),
  };
}

/**
 * Asks the server. `data` is the newest answer. It stays while the same question is asked again, also if that fails. `loading`
 * means that a request is on its way. After a change in the app the question is asked again: at once if its screen is in front,
 * otherwise when the screen comes to the front.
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

/** For a view that needs several answers: what to say if some have failed, and a function that asks those again. */
export function failureOf(...answers: readonly Answer[]) {
  const lost = answers.filter((one) => one.failed);
  if (!lost.length) return undefined;
  return { text: explain(lost[0]?.error), onRetry: () => Promise.all(lost.map((one) => one.refetch())) };
}

/** What `useAsk` gives, for components that show an answer without knowing the question. */
export type Asked<Data = unknown> = Answer & { data: Data | undefined };

type OutdatedProps = { asked: Omit<Answer, 'failed'>; text?: string };

/** For rows or figures whose last reload has failed. A note over the page says what went wrong until the next answer comes. */
export function Outdated({ asked: { error, loading, refetch }, text }: OutdatedProps) {
  const [last, setLast] = useState(error);
  if (!loading && last !== error) setLast(error);
  return last ? <Note text={text ?? explain(last)} onRetry={refetch} /> : null;
}

type Views<Data> = {
  children: (data: Data, answer: Answer) => ReactNode;
  /** Shows a failure as a card inside a section, and not as a whole screen. */
  card?: boolean;
  /** Shown until the answer comes. Without it there is a spinner in the app's own colour. */
  waiting?: ReactNode;
  /** The screen's own words for a failure. */
  failure?: Failure;
};

/** Shows what `useAsk` gives: a spinner, a failure with "Try Again", or the view of the answer. */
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

/** Asks a question and shows it as `Answered` does, for an answer that only this place needs. */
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
