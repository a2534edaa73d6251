import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useQuery } from '@apollo/client/react';
import { useState } from 'react';
import { pause } from '@/core/signIn';
import { tell } from '@/ui/dialogs';

const PATIENCE = 3000;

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
  const [checking, setChecking] = useState(false);

  const fresh = question ? (result.data as Data | undefined) : undefined;
  if (question && fresh && held?.data !== fresh) hold({ question, data: fresh });

  /**
   * Looks at the server right before a save. When somebody else has saved meanwhile, the user hears of it and nothing may be sent. A
   * server that can't be asked in time doesn't hold a save up.
   */
  async function isOvertaken(by: (latest: Data) => boolean) {
    setChecking(true);
    const answer = await Promise.race([result.refetch(), pause(PATIENCE)]).catch(() => undefined);
    setChecking(false);
    if (!answer?.data || !by(answer.data as Data)) return false;
    tell('Not saved', 'Somebody else has changed this register in the meantime. Please look at it again.');
    return true;
  }
  return {
    data: fresh ?? (held?.question === question ? held?.data : undefined),
    error: question ? result.error : undefined,
    loading: question !== undefined && result.loading,
    refetch: () => result.refetch(),
    checking,
    isOvertaken,
  };
}
