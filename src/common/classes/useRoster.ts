import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { explain, loaded, useAsk } from '@/data/ask';
import type { Saved, Saving } from '@/data/register';
import { pause } from '@/platform/turns';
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
  const client = useApolloClient();
  const [saving, setSaving] = useState(false);

  /** Looks after a lost answer at what was on the screen when it was sent: by now another day may stand there. */
  function lookAgain() {
    const document = query as TypedDocumentNode<Data, OperationVariables>;
    const context = { whole: true, queryDeduplication: false };
    const answer = client.query({ query: document, variables, fetchPolicy: 'no-cache', context });
    return loaded(answer) as Promise<Data>;
  }

  /** What the server has now; null when nothing may be sent, since somebody else has saved or the server can't be asked. */
  async function lookUp(sent: Saved<Data>[], must: boolean) {
    const latest = refetch().catch((error: ErrorLike) => ({ data: undefined, error }));
    const { data, error } = (await (must ? latest : Promise.race([latest, pause(PATIENCE)]))) ?? {};
    if (!data && must) {
      if (error?.name !== 'AbortError') tell('Not saved', explain(error));
      return null;
    }
    // All are asked, since each then shows what somebody else has stored.
    if (!sent.map((one) => one.isOvertaken(data as Data | undefined)).includes(true)) return data as Data | undefined;
    tell('Not saved', 'Somebody else has changed this register in the meantime. Please look at it again.');
    return null;
  }

  /**
   * Saves registers of this roster in the one order that loses nothing, and gives whether every row was stored.
   *
   * First it looks at the server, and nothing is sent when somebody else has saved meanwhile. A server that can't be asked in time
   * holds a save up only where the look is a "must". Then `send` sends what the screen showed when the save began, and says whether
   * every row was stored: only then the marks count as the server's. Where each row goes out by itself, a `Set` names those that were
   * refused. `send` gets what the look has found, for what must go back as it is, and `arrived` for a lost answer: it looks once more
   * and gives the roster if that holds what was sent, in one row or in all.
   */
  function saveRegister(
    registers: readonly Saving<Data>[],
    send: (latest: Data | undefined, arrived: (id?: string) => Promise<Data | undefined>) => Promise<unknown>,
    look: 'quick' | 'must' = 'quick',
  ) {
    async function save() {
      const sent = registers.map((register) => register.saving());
      const latest = await lookUp(sent, look === 'must');
      let again: Promise<Data> | undefined;
      async function arrived(id?: string) {
        again ??= lookAgain();
        const now = await again;
        return sent.every((one) => one.isStored(now, id)) ? now : undefined;
      }
      const stored = latest !== null && (await send(latest, arrived));
      if (!stored) return false;
      const refused = stored instanceof Set ? stored : undefined;
      for (const one of sent) one.saved(refused);
      return !refused?.size;
    }
    setSaving(true);
    return save().finally(() => setSaving(false));
  }
  return { ...asked, refetch, lookAgain, saving, saveRegister };
}
