import type { Outcome } from '@/data/send';
import type { Server } from '@/data/server';
import { createPersonal } from '@/data/signIn';
import { GET_TASKS } from './documents';
import type { Task } from './tasks';

type Cards = Record<string, unknown>;
/** What the cards hold. The list gives a card to another task as it scrolls, and this must not go along. */
const useCards = createPersonal<Cards>(() => ({}));

/** Like `useState`, but held under a name that says whose it is. The last of the three reads it at any time. */
export function useTaskState<Value>(name: string, first: Value) {
  const read = (state: Cards) => (name in state ? state[name] : first) as Value;
  const set = (change: (latest: Value) => Value) => useCards.setState((state) => ({ [name]: change(read(state)) }));
  return [useCards(read), set, () => read(useCards.getState())] as const;
}

export const PAGE = 50;
const MOST_PAGES = 20;
export const taskPage = (page: number) => ({ pagination: { page, limit: PAGE } });

/** A task as the server has it, whatever the list on the screen shows; nothing when it is gone. */
export async function taskAt(server: Server, taskId: string | null): Promise<Task | undefined> {
  for (let page = 1; page <= MOST_PAGES; page++) {
    const { getTasks } = await server(GET_TASKS, { filters: {}, ...taskPage(page) });
    if (!getTasks.tasks) throw new Error();
    const task = getTasks.tasks.find((one) => one.taskId === taskId);
    if (task || getTasks.tasks.length < PAGE) return task;
  }
}

export const assignmentAt = async (server: Server, taskId: string | null, assignmentId: string | null) =>
  (await taskAt(server, taskId))?.assignments?.find((one) => one.assignmentId === assignmentId);

export const QUIET: Outcome = { refused: ['Task not updated', 'Please try again.'] };

/**
 * Gives `send` one change of a name at a time, also when its card has gone, and tells whether the server has made it; nothing while
 * another one is on its way. The name says what is changed. After the answer the next one waits for `until`.
 */
export function useTaskChange<Vars>(
  name: string,
  send: (variables: Vars) => Promise<unknown>,
  until: () => Promise<unknown> = async () => {},
) {
  const [sending, setSending, isSending] = useTaskState(`sending ${name}`, false);

  async function change(variables: Vars) {
    if (isSending()) return;
    setSending(() => true);
    const answer = await send(variables);
    void until().then(() => setSending(() => false));
    return answer !== null;
  }
  return [change, sending] as const;
}
