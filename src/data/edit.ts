import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useAlone } from '@/ui/useAlone';
import { explain } from './ask';
import type { Begin } from './begin';
import { noteChange } from './changes';
import { type Outcome, say, useSend } from './send';
import { asKept, type Server, useServer } from './server';

const GONE = 'It is not there any more. Somebody else may have deleted it.';

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** What a form has changed. If one field in `together` has changed, all of them come from the form. */
function changesIn<Sent extends object>(opened: Sent, edited: Sent, together: readonly (keyof Sent)[] = []) {
  const changed = (Object.keys(edited) as (keyof Sent)[]).filter((name) => !isSame(edited[name], opened[name]));
  const all = changed.some((name) => together.includes(name)) ? [...changed, ...together] : changed;
  return Object.fromEntries(all.map((name) => [name, edited[name]])) as Partial<Sent>;
}

type Edit<Row, Sent> = {
  /** The record as the school has it now; nothing when it is gone. */
  read: (row: Row, server: Server) => Promise<Row | null | undefined>;
  /** Gives the input that would save the record unchanged. */
  asSent: (row: Row) => Sent;
  /** Fields that must fit together, such as class and section. If one was changed, the form's values of all of them are sent. */
  together?: readonly (keyof Sent)[];
  /** Why the record, as it is now, can't be corrected with this form. */
  fault?: (now: Row) => string | undefined;
};

/**
 * Corrects a record. Others may have corrected it since the form was opened, so it is read again, and only what was changed in
 * this form is changed. `save` gives true when the record is saved.
 */
export function useEdit<Data, Sent extends object, Vars extends OperationVariables, Row>(
  mutation: TypedDocumentNode<Data, Vars>,
  pack: (sent: Sent) => Vars,
  words: Outcome,
  { read, asSent, together, fault }: Edit<Row, Sent>,
) {
  const server = useServer();
  const [send] = useSend(mutation, words);
  const [alone, saving] = useAlone();

  async function edit(row: Row, edited: Sent, begin?: Begin) {
    const now = await read(row, server);
    const problem = now ? fault?.(now) : GONE;
    if (now && !problem) {
      const changes = changesIn(asSent(row), edited, together);
      /** Whether the record has the changes. If it seems not to, nobody can tell, since the school may write a field in its own way. */
      async function arrived() {
        const later = await read(row, server);
        return (later && asKept({ ...asSent(later), ...changes }) === asKept(asSent(later))) || undefined;
      }
      return (await send(pack({ ...asSent(now), ...changes }), { arrived, begin })) !== null;
    }
    // Reload the lists behind the form, which still show the deleted record.
    if (!now) noteChange();
    say('error', words.refused, problem, words);
    return false;
  }
  const failed = (error: ErrorLike) => {
    if (error.name !== 'AbortError') say('error', words.failed ?? words.refused, explain(error, ''), words);
    return false;
  };
  const save = async (row: Row, edited: Sent, { begin }: { begin?: Begin } = {}) =>
    (await alone(() => edit(row, edited, begin).catch(failed))) ?? false;
  return [save, saving] as const;
}
