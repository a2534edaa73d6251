import type { ErrorLike, OperationVariables, TypedDocumentNode, WatchQueryFetchPolicy } from '@apollo/client';
import { CombinedGraphQLErrors, ServerError, ServerParseError } from '@apollo/client/errors';
import { useApolloClient, useQuery } from '@apollo/client/react';
import { createContext, type ReactNode, useContext, useRef, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { tell } from './dialogs';
import { ErrorScreen, FailureCard } from './ErrorScreen';
import { toast } from './toast';
import { Colors, Spacing } from './tokens';

/** What went wrong, in words for the person in front of the screen. */
export function explain(error: ErrorLike | undefined, fallback = 'Something went wrong. Please try again.') {
  if (CombinedGraphQLErrors.is(error)) return error.errors[0]?.message || fallback;
  if (ServerError.is(error) || ServerParseError.is(error))
    return 'The school server is not answering properly. Please try again in a moment.';
  if (error?.name === 'TypeError') return 'No connection. Please check the internet and try again.';
  return error?.message || fallback;
}

/** Whose screen this is. Rows held over a reload never pass from one owner to the next, nor is a change sent for the wrong one. */
export const DataOwner = createContext<string | number | undefined>(undefined);

type Question<Data, Vars extends OperationVariables> = {
  query: TypedDocumentNode<Data, Vars>;
  variables?: NoInfer<Vars>;
  /** Nothing is asked while it is set, and there is no data. */
  skip?: boolean;
  /** From the cache at once and then from the server, unless told otherwise. */
  fetchPolicy?: WatchQueryFetchPolicy;
};

/**
 * Asks the server. `data` are the freshest rows there are: a failed refresh leaves those of the cache in place, and a reload of
 * the same question keeps what was shown until the answer comes. `loading` means that a request is on its way.
 */
export function useAsk<Data, Vars extends OperationVariables>({
  query,
  variables,
  skip = false,
  fetchPolicy = 'cache-and-network',
}: Question<Data, Vars>) {
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  const document = query as TypedDocumentNode<Data, OperationVariables>;
  const result = useQuery(document, { variables, skip, fetchPolicy });
  const question = JSON.stringify([owner, variables]);
  const [held, hold] = useState<{ query: unknown; question: string; data: Data }>();
  const isHeld = held?.query === query && held.question === question;

  const fresh = skip
    ? undefined
    : ((result.data ?? (result.error && client.readQuery({ query: document, variables }))) as Data | undefined);
  if (fresh && !(isHeld && held.data === fresh)) hold({ query, question, data: fresh });
  const data = fresh ?? (!skip && result.loading && isHeld ? held.data : undefined);
  return {
    data,
    error: skip ? undefined : result.error,
    loading: !skip && result.loading,
    refetch: () => result.refetch(),
  };
}

export type Answer = { error: ErrorLike | undefined; loading: boolean; refetch: () => Promise<unknown> };

/** Waiting, failure with "Try Again", or the view of the answer. */
export function Load<Data, Vars extends OperationVariables>({
  children,
  card = false,
  waiting = <Waiting />,
  ...question
}: Question<Data, Vars> & {
  children: (data: Data, answer: Answer) => ReactNode;
  /** The failure as a card inside a section instead of a whole screen. */
  card?: boolean;
  waiting?: ReactNode;
}) {
  const { data, ...answer } = useAsk(question);
  if (data) return children(data, answer);
  if (!answer.error || answer.loading) return waiting;
  const Failure = card ? FailureCard : ErrorScreen;
  return <Failure onRetry={answer.refetch} text={explain(answer.error)} />;
}

export const Waiting = ({ color = Colors.primary }: { color?: string }) => (
  <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.xl }}>
    <ActivityIndicator aria-label="Loading" color={color} />
  </View>
);

/** A title and a text; the server's own message stands in place of the text when there is one. */
type Line = [title: string, text?: string];

export type Words = {
  /** Nothing is said after a success without it. */
  done?: Line;
  refused: Line;
  /** When the request itself failed; as `refused` without it. */
  failed?: Line;
  /** An alert that must be closed, a toast with title and text, or a toast with one line. */
  as?: 'alert' | 'toast' | 'line';
};

function say(
  kind: 'success' | 'error',
  [title, fallback]: Line,
  message: string | undefined,
  as: Words['as'] = 'alert',
) {
  const text = message || fallback;
  if (as === 'alert') tell(title, text);
  else if (as === 'toast') toast(kind, title, text);
  else toast(kind, text || title);
}

/**
 * Sends a change and tells the outcome in the screen's words. Gives the answer's root field, or null when the change was not made:
 * errors, a missing root field and `success: false` are refusals, since nothing of that throws by itself. Afterwards what is on
 * screen is loaded again, without anyone waiting for it.
 */
export function useSend<Data, Vars extends OperationVariables>(mutation: TypedDocumentNode<Data, Vars>, words?: Words) {
  type Root = NonNullable<Data[keyof Data]>;
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  const running = useRef(false);
  const [sending, setSending] = useState(false);

  async function send(
    variables: Vars,
    { refresh = 'active' as 'active' | 'none', words: own = words } = {},
  ): Promise<Root | null> {
    if (running.current) return null;
    running.current = true;
    setSending(true);
    const { data, error } = await client
      .mutate({ mutation: mutation as TypedDocumentNode<Data, OperationVariables>, variables, context: { owner } })
      .catch((error: ErrorLike) => ({ data: undefined, error }));
    running.current = false;
    setSending(false);
    // The person has gone, and the next one must not read the outcome.
    if (error?.name === 'AbortError') return null;

    const root = Object.entries(data ?? {}).find(([name]) => name !== '__typename')?.[1] as
      | (Root & { success?: boolean; message?: string })
      | undefined;
    const done = !error && root != null && (typeof root !== 'object' || !('success' in root) || root.success === true);
    if (done) {
      if (own?.done) say('success', own.done, root.message, own.as);
      if (refresh === 'active') client.refetchQueries({ include: 'active' }).catch(() => {});
      return root;
    }
    if (own && error) say('error', own.failed ?? own.refused, explain(error, ''), own.as);
    else if (own) say('error', own.refused, root?.message, own.as);
    return null;
  }
  return [send, sending] as const;
}
