import type { ApolloLink, ErrorLike, OperationVariables } from '@apollo/client';
import { canonicalStringify } from '@apollo/client/utilities';

/**
 * The questions whose last answer came with errors. Some screens show half an answer, so the cache holds it, and a `whole` question must
 * not take it from there.
 */
const halves = new Map<string, ErrorLike>();
const keyOf = (name: string | undefined, variables: OperationVariables) => `${name} ${canonicalStringify(variables)}`;
/** Notes what the cache will hold as the answer to a question: half an answer if there is an error, and otherwise a whole one. */
export function noteAnswer({ operationName, variables }: ApolloLink.Operation, error: ErrorLike | undefined) {
  const key = keyOf(operationName, variables);
  if (error) halves.set(key, error);
  else halves.delete(key);
}

/**
 * The error if the cache holds half an answer to this question. It takes the result, which is a new object after each answer: for equal
 * arguments the React Compiler would not look again.
 */
export const halfOf = ({ observable }: { observable: { queryName?: string; variables: OperationVariables } }) =>
  halves.get(keyOf(observable.queryName, observable.variables));
