import { useEffect } from 'react';
import type { Outcome } from '@/data/send';
import { findRow, type Server } from '@/data/server';
import { createPersonal } from '@/data/signIn';
import { GET_TASKS } from './documents';
import type { Task } from './tasks';

type Cards = Record<string, unknown>;
/** The state of all cards. It can't be kept in the cards, since the list reuses a card for another task as it scrolls. */
const useCards = createPersonal<Cards>(() => ({}));

/** Forgets what was chosen and unfolded when the screen is left. Changes that are still being sent stay known. */
export const useFreshCards = () =>
  useEffect(
    () => () =>
      useCards.setState(
        (cards) => Object.fromEntries(Object.entries(cards).filter(([name]) => name.startsWith('sending '))),
        true,
      ),
    [],
  );

/** Like `useState`, but the value is kept under a name, such as "open notes 7". The third function reads the latest value at any time. */
export function useTaskState<Value>(name: string, first: Value) {
  const read = (state: Cards) => (name in state ? state[name] : first) as Value;
  const set = (change: (latest: Value) => Value) => useCards.setState((state) => ({ [name]: change(read(state)) }));
  return [useCards(read), set, () => read(useCards.getState())] as const;
}

export const PAGE = 50;
export const taskPage = (page: number) => ({ pagination: { page, limit: PAGE } });

/** Asks the server for a task as it is now. Undefined when it was deleted. */
export const taskAt = (server: Server, taskId: string | null) =>
  findRow<Task>(
    async (page) => ({ rows: (await server(GET_TASKS, { filters: {}, ...taskPage(page) })).getTasks.tasks }),
    (one) => one.taskId === taskId,
  );

export const assignmentAt = async (server: Server, taskId: string | null, assignmentId: string | null) =>
  (await taskAt(server, taskId))?.assignments?.find((one) => one.assignmentId === assignmentId);

export const QUIET: Outcome = { refused: ['Task not updated', 'Please try again.'] };

/**
 * Sends one change at a time under each name, such as "decision 7", even after the card was scrolled away. Gives whether the change was
 * made, or undefined when another one of this name is still running. The name is free again after the answer and after `until`.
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
