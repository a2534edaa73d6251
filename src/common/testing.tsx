// Shows screens in unit tests, in front of a made-up school and on a day of the test's choice.
import { runInThisContext } from 'node:vm';
import { ApolloClient, ApolloLink, InMemoryCache, type NormalizedCacheObject } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import type { Role } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { from } from 'rxjs';
import { answerStep } from '@/core/answers';
import { typePolicies } from '@/core/cache';
import { newestStep } from '@/data/changes';
import { ToastHost } from '@/ui/toast';

// Dates read the time zone from Node's real environment, and Jest gives tests only a copy of it.
export const setZone = (zone: string) => runInThisContext(`process.env.TZ = '${zone}'`);

export const setNow = (text: string) => jest.useFakeTimers({ now: new Date(text) });

const phone = { frame: { x: 0, y: 0, width: 360, height: 800 }, insets: { top: 24, right: 0, bottom: 16, left: 0 } };

type Variables = Record<string, unknown>;
type Answer = object | Error;
/** Makes the answer of each operation from its variables. An `Error` stands for a broken connection. */
type Answers = Record<string, (variables: Variables) => Answer | Promise<Answer>>;
type Server = (operation: ApolloLink.Operation) => ApolloLink.Result | Promise<ApolloLink.Result>;

const serverOf =
  (answers: Answers): Server =>
  async ({ operationName = '', variables }) => {
    const data = await answers[operationName]?.(variables);
    if (!data) throw new Error(`No answer to ${operationName}`);
    if (data instanceof Error) throw data;
    return { data: data as Variables };
  };

/** `LATE=300 npm test` delays every answer by 300 milliseconds, which finds tests that don't wait for it. */
const lateness = Number(process.env.LATE ?? 0);
const late = new Set<Promise<void>>();
/** Node's own `setTimeout`, which still runs when a test uses Jest's fake timers. */
const realTimeout = setTimeout;

async function comeLate() {
  if (!lateness) return;
  const coming = new Promise<void>((come) => {
    setTimeout(come, lateness);
    realTimeout(come, lateness);
  });
  late.add(coming);
  await coming;
  late.delete(coming);
}

/** Waits until every request has its answer, including requests that were sent because of another answer. */
export async function settled() {
  let looks = 0;
  await waitFor(() => {
    looks = late.size ? 0 : looks + 1;
    expect(looks).toBe(2);
  });
}

// An answer that is still delayed must not arrive in the next test.
afterEach(async () => {
  if (late.size) await settled();
});

const all = { errorPolicy: 'all' } as const;
/** An Apollo client with a made-up server. Answers pass through the same steps as in the app. */
export const clientOf = (server: Server, saved: NormalizedCacheObject = {}) =>
  new ApolloClient({
    link: ApolloLink.from([
      newestStep,
      answerStep,
      new ApolloLink((operation) => from((async () => server(operation))().finally(comeLate))),
    ]),
    cache: new InMemoryCache({ typePolicies }).restore(saved),
    defaultOptions: { watchQuery: all, query: all, mutate: all },
  });

/** Shows a screen with a made-up server and records its requests. `saved` is the cache that the phone has kept from an earlier visit. */
export async function open(screen: ReactElement, answers: Answers | Server = {}, saved: NormalizedCacheObject = {}) {
  const server = typeof answers === 'function' ? answers : serverOf(answers);
  const requests: [string, Variables][] = [];
  const client = clientOf((operation) => {
    requests.push([operation.operationName ?? '', operation.variables]);
    return server(operation);
  }, saved);
  const view = await render(
    <SafeAreaProvider initialMetrics={phone}>
      <ApolloProvider client={client}>
        {screen}
        <ToastHost />
      </ApolloProvider>
    </SafeAreaProvider>,
  );
  const asked = (operation: string) => requests.filter(([name]) => name === operation).map(([, sent]) => sent);
  return { ...view, client, cache: client.cache as InMemoryCache, requests, asked };
}

/** Presses a control as soon as it is there and enabled. */
export const press = async (name: string | RegExp, role: Role = 'button') =>
  fireEvent.press(await screen.findByRole(role, { name, disabled: false, busy: false }));
export const isDisabled = (name: string) =>
  screen.getByRole('button', { name }).props.accessibilityState?.disabled === true;
export const labels = (pattern: RegExp) =>
  screen.queryAllByRole('button', { name: pattern }).map((row) => row.props.accessibilityLabel as string);

/** An answer that arrives when the test calls `come`. */
export function later<Answer>(answer: Answer) {
  let come = () => {};
  const promise = new Promise<Answer>((done) => {
    come = () => done(answer);
  });
  return { promise, come };
}
