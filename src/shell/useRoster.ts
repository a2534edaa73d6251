import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useState } from 'react';
import { pause } from '@/core/signIn';
import { useAsk } from '@/ui/data';
import { tell } from '@/ui/dialogs';

const PATIENCE = 3000;

/**
 * The students of a register, always from the server and always all of them: what the phone remembers may have been changed at the
 * office since. Nothing is asked without variables. A reload that fails leaves the rows in place.
 */
export function useRoster<Data, Vars extends OperationVariables>(
  query: TypedDocumentNode<Data, Vars>,
  variables: NoInfer<Vars> | undefined,
) {
  const { refetch, ...asked } = useAsk({ query, variables, skip: !variables, fetchPolicy: 'no-cache', whole: true });
  const [checking, setChecking] = useState(false);

  /**
   * Looks at the server right before a save. When somebody else has saved meanwhile, the user hears of it and nothing may be sent. A
   * server that can't be asked in time doesn't hold a save up.
   */
  async function isOvertaken(by: (latest: Data) => boolean) {
    setChecking(true);
    const answer = await Promise.race([refetch(), pause(PATIENCE)]).catch(() => undefined);
    setChecking(false);
    if (!answer?.data || !by(answer.data as Data)) return false;
    tell('Not saved', 'Somebody else has changed this register in the meantime. Please look at it again.');
    return true;
  }
  return { ...asked, refetch, checking, isOvertaken };
}
