import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { createContext, useContext } from 'react';
import { createStore, useStore } from 'zustand';
import { noteChange } from '@/ui/changes';
import type { Outcome } from '@/ui/data';
import { useSendOnce, useServer } from '@/ui/sendOnce';
import { GET_TASKS } from './documents';
import type { Task } from './tasks';

type Desk = Record<string, unknown>;
export const openDesk = () => createStore<Desk>(() => ({}));
/** What the screen holds for its cards: the list gives a card to another task as it scrolls, and what was typed must not go along. */
export const DeskContext = createContext(openDesk());

/** Like `useState`, but held by the screen under a name that says whose it is. The last of the three reads it at any time. */
export function useHeld<Value>(name: string, first: Value) {
  const desk = useContext(DeskContext);
  const read = (state: Desk) => (name in state ? state[name] : first) as Value;
  const set = (change: (latest: Value) => Value) => desk.setState((state) => ({ [name]: change(read(state)) }));
  return [useStore(desk, read), set, () => read(desk.getState())] as const;
}

export const PAGE = 50;
const MOST_PAGES = 20;
export const taskPage = (page: number) => ({ pagination: { page, limit: PAGE } });

/** The tasks as the server has them, whatever the list on the screen shows. All of it fails when the server doesn't answer. */
export function useServerTasks() {
  const client = useApolloClient();
  const askServer = useServer();
  const newest = { query: GET_TASKS, variables: { filters: {}, ...taskPage(1) } };
  async function read(page: number) {
    const { getTasks } = await askServer(GET_TASKS, { filters: {}, ...taskPage(page) });
    if (!getTasks?.tasks) throw new Error();
    return getTasks.tasks;
  }
  return {
    /** Whether a task is there and passes the test. */
    async has(taskId: string | null, test: (task: Task) => boolean | undefined) {
      for (let page = 1; page <= MOST_PAGES; page++) {
        const tasks = await read(page);
        const task = tasks.find((one) => one.taskId === taskId);
        if (task || tasks.length < PAGE) return !!task && !!test(task);
      }
      return false;
    },
    newest: () => read(1),
    /** Those among the newest that the phone has already; nothing before it has asked. */
    known: () => client.readQuery(newest)?.getTasks?.tasks,
  };
}

const QUIET: Outcome = { refused: ['Task not updated', 'Please try again.'] };

/**
 * `useSendOnce`, true when the server has made the change. The name says what is changed: only one change of it is on its way, also
 * when its card has gone.
 */
export function useTaskChange<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  name: string,
  words = QUIET,
) {
  const [send] = useSendOnce(mutation, words);
  const [sending, setSending, isSending] = useHeld(`sending ${name}`, false);

  async function change(variables: Vars, isThere: () => Promise<boolean>, onRefused?: () => unknown) {
    if (isSending()) return false;
    setSending(() => true);
    const answer = await send(variables, isThere, { name: `${name} ${JSON.stringify(variables)}`, onRefused });
    setSending(() => false);
    // Somebody else may have been quicker: the cards show what holds now.
    if (!answer) noteChange();
    return answer !== null;
  }
  return [change, sending] as const;
}
