import { type ApolloClient, NetworkStatus, type OperationVariables, type TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import type { DocumentNode, OperationDefinitionNode } from 'graphql';
import { useContext } from 'react';
import { DataOwner, loaded } from './ask';
import { looking } from './changes';

export const nameOf = (document: DocumentNode) =>
  (document.definitions[0] as OperationDefinitionNode | undefined)?.name?.value;

/** Whether a screen has the answer, which it keeps fresh. */
const isShown = (client: ApolloClient, document: DocumentNode, variables: OperationVariables) =>
  [...client.getObservableQueries('active')].some(
    (one) =>
      one.queryName === nameOf(document) &&
      one.options.fetchPolicy !== 'no-cache' &&
      JSON.stringify(one.variables) === JSON.stringify(variables) &&
      one.getCurrentResult().networkStatus === NetworkStatus.ready,
  );

/** Asks the server itself, whatever the phone remembers, unless a screen is to be trusted. Fails without an answer. */
export function useServer({ trustsScreens = false } = {}) {
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  return async <Data, Vars extends OperationVariables>(query: TypedDocumentNode<Data, Vars>, variables: Vars) => {
    const document = query as TypedDocumentNode<Data, OperationVariables>;
    const context = { owner, ...looking };
    const fetchPolicy = trustsScreens && isShown(client, document, variables) ? 'cache-first' : 'network-only';
    const ask = () => client.query({ query: document, variables, fetchPolicy, context });
    // Somebody waits for it with a finished message, which one lost answer need not stop.
    return loaded<Data>(ask().then((first) => (first.error?.name === 'TypeError' ? ask() : first)));
  };
}
export type Server = ReturnType<typeof useServer>;

/**
 * A value as text, to compare it with what the server has: that may keep texts without the blanks at their ends, no empty ones, and what
 * was chosen from a list in another order. Where the value itself is a list, each part has its place.
 */
export const asKept = (value: unknown, written = (text: string) => text.trim()) =>
  JSON.stringify([value], (_, part) => {
    if (part !== value && Array.isArray(part) && part.every((one) => typeof one === 'string'))
      return part.map(written).sort();
    const kept = typeof part === 'string' ? written(part) : part;
    return kept === '' || kept === null ? undefined : kept;
  });

/** Without what a school may write otherwise than it was typed: capitals, blanks and line breaks. */
const plain = (text: string) =>
  text
    .replace(/<br\s*\/?>|\s+/gi, ' ')
    .replace(/ +/g, ' ')
    .trim()
    .toLowerCase();

/** Whether the school has what was sent, for the `find` of a message. A correction of capitals is one: those compare by `asKept`. */
export const isAlike = (one: unknown, sent: unknown) => asKept(one, plain) === asKept(sent, plain);
