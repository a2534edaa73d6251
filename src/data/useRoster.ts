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

/** The keys of the registers that are being saved, also by screens that are closed by now. */
const useSaves = create<readonly string[]>(() => []);

/**
 * Gives a new object for every answer. Apollo gives the object from before when an answer says the same again, and a register has to
 * see that this answer is newer than its last save. Somebody who turns to another day and back gets the same object, though.
 */
function useNewest<Data>({ data, loading, error }: Pick<Asked<Data>, 'data' | 'loading' | 'error'>) {
  const [last, setLast] = useState({ loading, answer: data, copy: data });
  const hasCome = last.loading && !loading && !error;
  if (data && (data !== last.answer || hasCome)) setLast({ loading, answer: data, copy: { ...data } });
  else if (loading !== last.loading) setLast({ ...last, loading });
  return data && last.copy;
}

/** Sends the marks of a save. Use only these arguments for the message, since the screen may show another day by then. */
type Send<Data, Marks extends readonly string[]> = (
  latest: Data,
  arrived: (id?: string) => Promise<Data | false>,
  marks: { [At in keyof Marks]: ReadonlyMap<string, Marks[At]> },
) => Promise<unknown>;
type Registers<Data, Marks extends readonly string[]> = readonly [...{ [At in keyof Marks]: Savable<Data, Marks[At]> }];

/**
 * Loads a register and saves it. The students with their marks always come from the server, since the office may have changed them.
 * Nothing is asked while there are no variables, and a reload that fails leaves the rows in place.
 *
 * Messages about a save contain the register's `name`, since the screen may show another register by then. While `saving` is true, a
 * press on the register's buttons does nothing.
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
  const isOnItsWay = useSaves((keys) => keys.includes(key));

  const refuse = (reason: string) => void tell('Not saved', joinParts([reason, name], '\n'));

  /** Asks the server for the register that the screen showed when the save began. By now it may show another day. */
  function lookAgain() {
    const document = query as TypedDocumentNode<Answer, OperationVariables>;
    const context = { owner, whole: true, ...looking };
    return loaded<Answer>(client.query({ query: document, variables, fetchPolicy: 'no-cache', context }));
  }

  /** Gives what the server has now. If somebody else has changed it or no answer comes, it tells the person and gives nothing. */
  async function lookUp(saves: readonly RegisterSave<Data>[]) {
    const latest = await lookAgain().catch((error: ErrorLike) => {
      if (error.name !== 'AbortError') refuse(explain(error));
    });
    // `map` asks every register, where `some` would stop at the first: each has to show what somebody else has stored.
    if (!latest || !saves.map((one) => one.isOvertaken(latest)).includes(true)) return latest || undefined;
    refetch().catch(() => {});
    refuse('Somebody else has changed this register in the meantime. Please look at it again.');
  }

  /** Runs one save of a register at a time. If two ran at once, the older one could arrive last. */
  async function withoutOthers(saves: readonly RegisterSave<Data>[], work: () => Promise<boolean>) {
    if (useSaves.getState().includes(key)) return false;
    const done = await alone(async () => {
      const ends = saves.map((one) => one.begin());
      useSaves.setState((keys) => [...keys, key], true);
      return work().finally(() => {
        useSaves.setState((keys) => keys.filter((one) => one !== key), true);
        for (const end of ends) end();
      });
    });
    return done ?? false;
  }
  /** Sends the marks, and gives whether every row was stored. */
  async function deliver(
    saves: readonly RegisterSave<Data>[],
    send: (arrived: (id?: string) => Promise<Data | false>) => Promise<unknown>,
  ) {
    let look: Promise<Data> | undefined;
    /** Looks for marks that got no answer. Rows that ask at the same time share one request. */
    async function arrived(id?: string) {
      for (const one of saves) one.unanswered(id);
      look ??= lookAgain().finally(() => {
        look = undefined;
      });
      const now = await look;
      return saves.every((one) => one.isStored(now, id)) && now;
    }
    const stored = await send(arrived);
    const refused = stored instanceof Set ? stored : undefined;
    if (stored) for (const one of saves) one.saved(refused);
    return Boolean(stored) && !refused?.size;
  }

  /**
   * Saves one or more registers that this query has loaded, and gives whether every row was stored.
   *
   * First it looks at the server. If somebody else has changed the register or no answer comes, nothing is sent. Then `send` sends
   * the message and gives whether every row was stored, or, where each row goes out by itself, a `Set` of the students that were
   * refused. The marks that were not stored stay unsaved. `send` gets
   *
   * - `latest`: the server's answer from just before, for values that must go back unchanged.
   * - `arrived`: looks again after a lost answer, and gives the server's answer if it holds the marks of one student, or of all;
   *   otherwise false.
   * - `marks`: what to send for each register, as it was at the press on the button.
   */
  function saveRegister<Marks extends readonly string[]>(registers: Registers<Data, Marks>, send: Send<Data, Marks>) {
    const all = registers as readonly Savable<Data>[];
    const saves = all.map((register) => register.saving());
    const marks = saves.map((one) => one.marks) as unknown as Parameters<typeof send>[2];
    return withoutOthers(saves, async () => {
      const latest = await lookUp(saves);
      return latest !== undefined && deliver(saves, (arrived) => send(latest, arrived, marks));
    });
  }
  /** Deletes all marks of a register at the server. What is marked meanwhile stays. */
  const emptyRegister = (register: Savable<Data>, send: (arrived: () => Promise<Data | false>) => Promise<unknown>) => {
    const saves = [register.saving(true)];
    return withoutOthers(saves, () => deliver(saves, send));
  };
  return { ...asked, data, refetch, saving: busy || isOnItsWay, saveRegister, emptyRegister };
}
