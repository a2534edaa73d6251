import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import type { OperationDefinitionNode } from 'graphql';
import { useContext, useRef, useState } from 'react';
import { noteChange } from './changes';
import { DataOwner, explain, type Outcome, say, useSend } from './data';

/** Looks at the server whether something has arrived there. Fails when that can't be learnt. */
type Look = () => Promise<boolean>;
/** What went out without an answer, also of screens that are closed by now. */
const lost = new Map<string, Look>();

/** Asks the server itself, whatever the phone remembers. Fails without an answer. */
export function useServer() {
  const client = useApolloClient();
  return async <Data, Vars extends OperationVariables>(query: TypedDocumentNode<Data, Vars>, variables: Vars) => {
    const document = query as TypedDocumentNode<Data, OperationVariables>;
    const { data, error } = await client.query({ query: document, variables, fetchPolicy: 'network-only' });
    if (!data || Object.values(data).includes(null)) throw error ?? new Error();
    return data as Data;
  };
}

type Sending = {
  /** Says which messages are the same one, where their variables don't. */
  name?: string;
  /** Only when no earlier one of them can have arrived. */
  onRefused?: () => unknown;
};

/**
 * `useSend` for what must not arrive twice. After a lost answer `isThere` looks for it at the server: at once, and before the same
 * thing goes out again. As long as nobody knows, it is not sent again.
 */
export function useSendOnce<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words: Outcome,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const owner = useContext(DataOwner);
  const operation = mutation.definitions[0] as OperationDefinitionNode | undefined;
  const [send] = useSend(mutation, words);
  const running = useRef(false);
  const [sending, setSending] = useState(false);

  async function once(variables: Vars, isThere: Look, { name, onRefused }: Sending): Promise<Root | null> {
    const key = `${owner} ${operation?.name?.value} ${name ?? JSON.stringify(variables)}`;
    const before = lost.get(key);
    const there = await before?.().catch((error: ErrorLike) => error);
    if (there === true) {
      lost.delete(key);
      if (words.done) say('success', words.done, undefined, words);
      noteChange();
      return {} as Root;
    }
    if (there) {
      if (there.name !== 'AbortError') say('error', words.failed ?? words.refused, explain(there, ''), words);
      return null;
    }
    const look = before ?? isThere;
    const arrived = () => {
      lost.set(key, look);
      return look().catch(() => false);
    };
    const refused = () => {
      lost.delete(key);
      if (!before) onRefused?.();
    };
    const answer = await send(variables, { words: { ...words, arrived, onRefused: refused } });
    if (answer) lost.delete(key);
    return answer as Root | null;
  }

  async function sendOnce(variables: Vars, isThere: Look, more: Sending = {}) {
    if (running.current) return null;
    running.current = true;
    setSending(true);
    const answer = await once(variables, isThere, more);
    running.current = false;
    setSending(false);
    return answer;
  }
  return [sendOnce, sending] as const;
}
