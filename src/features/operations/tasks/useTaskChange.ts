import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { createContext, useContext } from 'react';
import { createStore, useStore } from 'zustand';
import { noteChange } from '@/ui/changes';
import { explain, type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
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
  const newest = { query: GET_TASKS, variables: { filters: {}, ...taskPage(1) } };
  async function read(page: number) {
    const variables = { filters: {}, ...taskPage(page) };
    const { data, error } = await client.query({ query: GET_TASKS, variables, fetchPolicy: 'network-only' });
    if (!data?.getTasks?.tasks) throw error ?? new Error();
    return data.getTasks.tasks;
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

type Look = () => Promise<boolean>;
const QUIET: Outcome = { refused: ['Task not updated', 'Please try again.'] };

/**
 * Sends a change of the tasks once; true when the server has made it. `isThere` looks for it after a lost answer: at once, and before
 * the same thing goes out again. The name says what is changed: only one change of it is on its way, also when its card has gone.
 */
export function useTaskChange<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  name: string,
  words = QUIET,
) {
  const desk = useContext(DeskContext);
  const [send] = useSend(mutation, words);
  const [sending, setSending, isSending] = useHeld(`sending ${name}`, false);

  async function sendOnce(variables: Vars, isThere: Look, onRefused?: () => unknown) {
    const lost = `lost ${name} ${JSON.stringify(variables)}`;
    const remember = (look?: Look) => desk.setState({ [lost]: look });
    const before = desk.getState()[lost] as Look | undefined;
    const there = await before?.().catch((error: ErrorLike) => error);
    if (there === true) {
      remember();
      if (words.done) tell(words.done[0], words.done[1]);
      noteChange();
      return true;
    }
    // Nobody knows whether it has arrived, so it isn't sent again.
    if (there) {
      if (there.name !== 'AbortError') tell(words.refused[0], explain(there, words.refused[1]));
      return false;
    }
    const look = before ?? isThere;
    const arrived = () => {
      remember(look);
      return look().catch(() => false);
    };
    const refused = () => {
      remember();
      // Of two messages the first one may still have arrived.
      if (!before) onRefused?.();
    };
    const done = !!(await send(variables, { words: { ...words, arrived, onRefused: refused } }));
    if (done) remember();
    return done;
  }

  async function change(...message: Parameters<typeof sendOnce>) {
    if (isSending()) return false;
    setSending(() => true);
    const done = await sendOnce(...message);
    setSending(() => false);
    return done;
  }
  return [change, sending] as const;
}
