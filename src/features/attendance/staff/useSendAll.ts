import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { refusal } from '@/data/ask';
import { LOOK, noteChange } from '@/data/changes';
import { isLost, isOver, lookedFor, useChange } from '@/data/send';

/** How many changes are on their way at the same time. A phone would hold back further ones until their time has run out. */
const AT_ONCE = 6;

/**
 * Gives a function that sends several changes and says nothing. It gives for each whether it was made, whether its answer got lost, and why
 * the server refused it. `arrived` asks the school whether it has one of them. Afterwards the screen in front asks the server again.
 */
export function useSendAll<Data, Vars extends OperationVariables>(mutation: TypedDocumentNode<Data, Vars>) {
  const change = useChange(mutation, LOOK);
  return async (all: readonly Vars[], arrived: (at: number) => Promise<unknown>) => {
    const first: ReturnType<typeof change>[] = [];
    for (const [at, variables] of all.entries())
      first[at] = Promise.resolve(first[at - AT_ONCE]).then((before) =>
        // After a lost answer the next change isn't sent, and counts as lost too: on a dead line it would only wait in vain.
        before && isLost(before) ? before : change(variables),
      );
    const fates = await Promise.all((await Promise.all(first)).map((fate, at) => lookedFor(fate, () => arrived(at))));
    noteChange();
    return fates.map((fate) => ({
      done: fate.done,
      lost: isLost(fate),
      unsure: fate.unsure,
      over: isOver(fate),
      reason: fate.done ? undefined : fate.root?.message || refusal(fate.error),
    }));
  };
}
