import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useState } from 'react';
import { pause } from '@/platform/turns';
import { explain, useAsk } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import type { Saved, Saving } from '@/ui/register';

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
  const [saving, setSaving] = useState(false);

  const look = () => refetch().catch((error: ErrorLike) => ({ data: undefined, error }));
  type Found = Partial<Awaited<ReturnType<typeof look>>>;

  /** Whether a save may go out: somebody else may have saved, or the server can't be asked. */
  function isFree(sent: Saved<Data>[], { data, error }: Found, must: boolean) {
    if (!data && must) {
      if (error?.name !== 'AbortError') tell('Not saved', explain(error));
      return false;
    }
    // All are asked, since each then shows what somebody else has stored.
    if (!sent.map((one) => one.isOvertaken(data as Data | undefined)).includes(true)) return true;
    tell('Not saved', 'Somebody else has changed this register in the meantime. Please look at it again.');
    return false;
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
    care: 'quick' | 'must' = 'quick',
  ) {
    async function save() {
      const sent = registers.map((register) => register.saving());
      const must = care === 'must';
      const before: Found = (await (must ? look() : Promise.race([look(), pause(PATIENCE)]))) ?? {};
      if (!isFree(sent, before, must)) return false;
      let after: Promise<Found> | undefined;
      async function arrived(id?: string) {
        after ??= look();
        const { data, error } = await after;
        // Without a line before and after nothing has gone out.
        if (!data && before.error?.name !== 'TypeError') throw error ?? new Error();
        return data && sent.every((one) => one.isStored(data as Data, id)) ? (data as Data) : undefined;
      }
      const stored = await send(before.data as Data | undefined, arrived);
      if (!stored) return false;
      const refused = stored instanceof Set ? stored : undefined;
      for (const one of sent) one.saved(refused);
      return !refused?.size;
    }
    setSaving(true);
    return save().finally(() => setSaving(false));
  }
  return { ...asked, refetch, saving, saveRegister };
}
