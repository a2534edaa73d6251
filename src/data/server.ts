import { type ApolloClient, NetworkStatus, type OperationVariables, type TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import type { DocumentNode, OperationDefinitionNode } from 'graphql';
import { useContext } from 'react';
import { DataOwner, loaded } from './ask';
import { looking } from './changes';

export const nameOf = (document: DocumentNode) =>
  (document.definitions[0] as OperationDefinitionNode | undefined)?.name?.value;

/** Whether an open screen shows the answer to this question, and so keeps it up to date. */
const isShown = (client: ApolloClient, document: DocumentNode, variables: OperationVariables) =>
  [...client.getObservableQueries('active')].some(
    (one) =>
      one.queryName === nameOf(document) &&
      one.options.fetchPolicy !== 'no-cache' &&
      JSON.stringify(one.variables) === JSON.stringify(variables) &&
      one.getCurrentResult().networkStatus === NetworkStatus.ready,
  );

/**
 * Gives a function that asks the server and not the cache, and fails without a whole answer. `trustsScreens` also takes what an open
 * screen shows.
 */
export function useServer({ trustsScreens = false } = {}) {
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  return async <Data, Vars extends OperationVariables>(query: TypedDocumentNode<Data, Vars>, variables: Vars) => {
    const document = query as TypedDocumentNode<Data, OperationVariables>;
    const context = { owner, ...looking };
    const fetchPolicy = trustsScreens && isShown(client, document, variables) ? 'cache-first' : 'network-only';
    const ask = () => client.query({ query: document, variables, fetchPolicy, context });
    // Ask a second time if the connection was lost, since somebody waits for this answer to send a finished message.
    return loaded<Data>(ask().then((first) => (first.error?.name === 'TypeError' ? ask() : first)));
  };
}
export type Server = ReturnType<typeof useServer>;

/** How many pages are searched for a row. */
const MOST_PAGES = 20;

/**
 * Finds a row as the school has it now, in a list that comes page by page. `ask` asks for the same pages as the list's screen, since a school may
 * send fewer rows than a longer page has room for. Gives undefined when the row is gone, and throws when nobody can tell.
 */
export async function findRow<Row>(
  ask: (page: number) => Promise<{ rows: readonly Row[] | null | undefined; total?: unknown }>,
  isIt: (row: Row) => boolean,
) {
  let seen = 0;
  for (let page = 1; page <= MOST_PAGES; page++) {
    const { rows, total } = await ask(page);
    if (!rows) break;
    const row = rows.find(isIt);
    seen += rows.length;
    if (row || !rows.length || seen >= Number(total ?? Number.POSITIVE_INFINITY)) return row;
  }
  throw new Error();
}

/**
 * A value as text, to compare what was sent with what the server has stored. Servers may trim texts, drop empty ones, and change
 * the order of chosen options, so these differences don't count. If the value itself is a list, its order counts.
 */
export const asKept = (value: unknown, written = (text: string) => text.trim()) =>
  JSON.stringify([value], (_, part) => {
    if (part !== value && Array.isArray(part) && part.every((one) => typeof one === 'string'))
      return part.map(written).sort();
    const kept = typeof part === 'string' ? written(part) : part;
    return kept === '' || kept === null ? undefined : kept;
  });

/** A text without the differences that a school may make when it stores it: capitals, spaces and line breaks. */
const plain = (text: string) =>
  text
    .replace(/<br\s*\/?>|\s+/gi, ' ')
    .replace(/ +/g, ' ')
    .trim()
    .toLowerCase();

/**
 * Whether a stored message is the one that was sent, for the `find` of `useSendOnce`. Corrections compare by `asKept`, since
 * other capitals are a correction too.
 */
export const isAlike = (one: unknown, sent: unknown) => asKept(one, plain) === asKept(sent, plain);
