import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useQuery } from '@apollo/client/react';
import { useState } from 'react';

/**
 * The students of a register, always from the server: what the phone remembers may have been changed at the office since. Nothing is
 * asked without variables. A reload that fails leaves the rows in place; the rows of another question are never shown.
 */
export function useRoster<Data, Vars extends OperationVariables>(
  query: TypedDocumentNode<Data, Vars>,
  variables: Vars | undefined,
) {
  const document = query as TypedDocumentNode<Data, OperationVariables>;
  const result = useQuery(document, { variables, skip: !variables, fetchPolicy: 'no-cache' });
  const question = variables && JSON.stringify(variables);
  const [held, hold] = useState<{ question: string; data: Data }>();

  const fresh = question ? (result.data as Data | undefined) : undefined;
  if (question && fresh && held?.data !== fresh) hold({ question, data: fresh });
  return {
    data: fresh ?? (held?.question === question ? held?.data : undefined),
    error: question ? result.error : undefined,
    loading: question !== undefined && result.loading,
    refetch: () => result.refetch(),
  };
}
