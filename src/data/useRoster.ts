import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useContext, useState } from 'react';
import { create } from 'zustand';
import { tell } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';
import { useAlone } from '@/ui/useAlone';
import { type Asked, DataOwner, explain, loaded, type Received, useAsk } from './ask';
import { looking } from './changes';
import type { RegisterSave, Savable } from './register';
import { nameOf } from './server';

/** The registers of which something is on its way, also from screens that are closed by now. */
const useSaves = create<readonly string[]>(() => []);

/**
 * An answer that says the same as the last one comes as the object that was there before. A register has to see that it is newer than
 * what was saved since, so each answer has a copy of its own, which also stands there when somebody turns back to the register.
 */
function useNewest<Data>({ data, loading, error }: Pick<Asked<Data>, 'data' | 'loading' | 'error'>) {
  const [last, setLast] = useState({ loading, answer: data, copy: data });
  const hasCome = last.loading && !loading && !error;
  if (data && (data !== last.answer || hasCome)) setLast({ loading, answer: data, copy: { ...data } });
  else if (loading !== last.loading) setLast({ ...last, loading });
  return data && last.copy;
}

/** What a save gets to build its message from, since the screen may show something else by then. */
type Send<Data, Marks extends readonly string[]> = (
  latest: Data,
  arrived: (id?: string) => Promise<Data | undefined>,
  marks: { [At in keyof Marks]: ReadonlyMap<string, Marks[At]> },
) => Promise<unknown>;
type Registers<Data, Marks extends readonly string[]> = readonly [...{ [At in keyof Marks]: Savable<Data, Marks[At]> }];

/**
 * The students of a register, always from the server and always all of them: what the phone remembers may have been changed at the
 * office since. Nothing is asked without variables. A reload that fails leaves the rows in place. What is said of a save bears the
 * register's `name`: by then another one may stand there. `saving` is for its buttons; meanwhile a press on them does nothing.
 */
export function useRoster<Answer, Vars extends OperationVariables>(
  query: TypedDocumentNode<Answer, Vars>,
  variables: NoInfer<Vars> | undefined,
  name?: string,
) {
  type Data = Received<Answer>;
  const { refetch, ...asked } = useAsk({ query, variables, skip: !variables, fetchPolicy: 'no-cache', whole: true });
  const data = useNewest(asked);
  const client = useApolloClient();
  const owner = useContext(DataOwner);
  const [alone, busy] = useAlone();
  const key = `${owner} ${nameOf(query)} ${JSON.stringify(variables)}`;
  const isOnItsWay = useSaves((saves) => saves.includes(key));

  const refuse = (reason: string) => void tell('Not saved', joinParts([reason, name], '\n'));

  /** Looks at what was on the screen when a save began: by now another day may stand there. */
  function lookAgain() {
    const document = query as TypedDocumentNode<Answer, OperationVariables>;
    const context = { owner, whole: true, ...looking };
    return loaded<Answer>(client.query({ query: document, variables, fetchPolicy: 'no-cache', context }));
  }

  /** What the server has now; nothing when somebody else has saved, or the server can't be asked. */
  async function lookUp(sent: readonly RegisterSave<Data>[]) {
    const latest = await lookAgain().catch((error: ErrorLike) => {
      if (error.name !== 'AbortError') refuse(explain(error));
    });
    // All are asked, since each then shows what somebody else has stored.
    if (!latest || !sent.map((one) => one.isOvertaken(latest)).includes(true)) return latest || undefined;
    refetch().catch(() => {});
    refuse('Somebody else has changed this register in the meantime. Please look at it again.');
  }

  /** One thing at a time goes out of a register: of two the older one may arrive last. */
  async function withoutOthers(sent: readonly RegisterSave<Data>[], work: () => Promise<boolean>) {
    if (useSaves.getState().includes(key)) return false;
    const done = await alone(async () => {
      const ends = sent.map((one) => one.begin());
      useSaves.setState((saves) => [...saves, key], true);
      return work().finally(() => {
        useSaves.setState((saves) => saves.filter((one) => one !== key), true);
        for (const end of ends) end();
      });
    });
    return done ?? false;
  }
  /** Sends registers, and gives whether every row was stored. */
  async function deliver(
    sent: readonly RegisterSave<Data>[],
    send: (arrived: (id?: string) => Promise<Data | undefined>) => Promise<unknown>,
  ) {
    let look: Promise<Data> | undefined;
    /** One look for all rows that ask at once, and a new one after each try. */
    async function arrived(id?: string) {
      for (const one of sent) one.unanswered(id);
      look ??= lookAgain().finally(() => {
        look = undefined;
      });
      const now = await look;
      return sent.every((one) => one.isStored(now, id)) ? now : undefined;
    }
    const stored = await send(arrived);
    const refused = stored instanceof Set ? stored : undefined;
    if (stored) for (const one of sent) one.saved(refused);
    return Boolean(stored) && !refused?.size;
  }

  /**
   * Saves registers of this roster in the one order that loses nothing, and gives whether every row was stored.
   *
   * First it looks at the server, and nothing is sent when somebody else has saved meanwhile, or when that can't be learnt. Then `send`
   * sends the `marks` of each register, as they stood there when the save began, and says whether every row was stored: only then they
   * count as the server's. Where each row goes out by itself, a `Set` names those that were refused. `latest` is what the look has
   * found, for what must go back as it is, and `arrived` is for a lost answer: it looks once more and gives the roster if that holds
   * what was sent, in one row or in all.
   */
  function saveRegister<Marks extends readonly string[]>(registers: Registers<Data, Marks>, send: Send<Data, Marks>) {
    const all = registers as readonly Savable<Data>[];
    const sent = all.map((register) => register.saving());
    const marks = sent.map((one) => one.marks) as unknown as Parameters<typeof send>[2];
    return withoutOthers(sent, async () => {
      const latest = await lookUp(sent);
      return latest !== undefined && deliver(sent, (arrived) => send(latest, arrived, marks));
    });
  }
  /** Takes away all marks that the server has of a register. What is marked meanwhile stays. */
  const emptyRegister = (
    register: Savable<Data>,
    send: (arrived: () => Promise<Data | undefined>) => Promise<unknown>,
  ) => {
    const sent = [register.saving(true)];
    return withoutOthers(sent, () => deliver(sent, send));
  };
  return { ...asked, data, refetch, saving: busy || isOnItsWay, saveRegister, emptyRegister };
}
