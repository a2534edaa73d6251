import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useContext, useState } from 'react';
import { create } from 'zustand';
import { DataOwner, explain, loaded, useAsk } from '@/data/ask';
import type { Saved, Saving } from '@/data/register';
import { LOOK, nameOf } from '@/data/server';
import { tell } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';

/** What is being saved, also from screens that are closed by now: of two at once the older one may arrive last. */
const useSaves = create<readonly string[]>(() => []);

/**
 * The students of a register, always from the server and always all of them: what the phone remembers may have been changed at the
 * office since. Nothing is asked without variables. A reload that fails leaves the rows in place. What is said of a save bears the
 * register's `name`: by then another one may stand there.
 */
export function useRoster<Data, Vars extends OperationVariables>(
  query: TypedDocumentNode<Data, Vars>,
  variables: NoInfer<Vars> | undefined,
  name?: string,
) {
  const { refetch, ...asked } = useAsk({ query, variables, skip: !variables, fetchPolicy: 'no-cache', whole: true });
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  const [saving, setSaving] = useState(false);
  const key = `${owner} ${nameOf(query)} ${JSON.stringify(variables)}`;
  const isOnItsWay = useSaves((saves) => saves.includes(key));

  const refuse = (reason: string) => void tell('Not saved', joinParts([reason, name], '\n'));

  /** Looks at what was on the screen when a save began: by now another day may stand there. */
  function lookAgain() {
    const document = query as TypedDocumentNode<Data, OperationVariables>;
    const context = { owner, whole: true, queryDeduplication: false, fetchOptions: { patience: LOOK } };
    const answer = client.query({ query: document, variables, fetchPolicy: 'no-cache', context });
    return loaded(answer) as Promise<Data>;
  }

  /** What the server has now; nothing when somebody else has saved, or the server can't be asked. */
  async function lookUp(sent: Saved<Data>[]) {
    const latest = await lookAgain().catch((error: ErrorLike) => {
      if (error.name !== 'AbortError') refuse(explain(error));
    });
    // All are asked, since each then shows what somebody else has stored.
    if (!latest || !sent.map((one) => one.isOvertaken(latest)).includes(true)) return latest || undefined;
    refetch().catch(() => {});
    refuse('Somebody else has changed this register in the meantime. Please look at it again.');
  }

  /**
   * Saves registers of this roster in the one order that loses nothing, and gives whether every row was stored.
   *
   * First it looks at the server, and nothing is sent when somebody else has saved meanwhile, or when that can't be learnt. Then `send`
   * sends what the screen showed when the save began, and says whether every row was stored: only then the marks count as the server's.
   * Where each row goes out by itself, a `Set` names those that were refused. `send` gets what the look has found, for what must go
   * back as it is, and `arrived` for a lost answer: it looks once more and gives the roster if that holds what was sent, in one row or
   * in all.
   */
  function saveRegister(
    registers: readonly Saving<Data>[],
    send: (latest: Data, arrived: (id?: string) => Promise<Data | undefined>) => Promise<unknown>,
  ) {
    async function save() {
      const sent = registers.map((register) => register.saving());
      const latest = await lookUp(sent);
      if (!latest) return false;
      let again: Promise<Data> | undefined;
      async function arrived(id?: string) {
        again ??= lookAgain();
        const now = await again;
        return sent.every((one) => one.isStored(now, id)) ? now : undefined;
      }
      const stored = await send(latest, arrived);
      const refused = stored instanceof Set ? stored : undefined;
      for (const one of sent) stored ? one.saved(refused) : one.unanswered();
      return Boolean(stored) && !refused?.size;
    }
    const ends = registers.map((register) => register.begin());
    setSaving(true);
    useSaves.setState((saves) => [...saves, key], true);
    return save().finally(() => {
      setSaving(false);
      useSaves.setState((saves) => saves.filter((one) => one !== key), true);
      for (const end of ends) end();
    });
  }
  return { ...asked, refetch, lookAgain, saving: saving || isOnItsWay, saveRegister };
}
