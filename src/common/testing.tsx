// The one made-up school of all unit tests, on a day of their choice.
import { runInThisContext } from 'node:vm';
import { ApolloClient, ApolloLink, InMemoryCache, type NormalizedCacheObject } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import type { Role } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { from } from 'rxjs';
import { answerStep, typePolicies } from '@/core/client';
import { newestStep } from '@/data/changes';
import { ToastHost } from '@/ui/toast';

// Jest's own `process.env` is a copy that dates never look at.
export const setZone = (zone: string) => runInThisContext(`process.env.TZ = '${zone}'`);

export const setNow = (text: string) => jest.useFakeTimers({ now: new Date(text) });

const phone = { frame: { x: 0, y: 0, width: 360, height: 800 }, insets: { top: 24, right: 0, bottom: 16, left: 0 } };

type Variables = Record<string, unknown>;
type Answer = object | Error;
/** By operation, each made from its variables; an error is a lost line. */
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

/** `LATE=300 npm test` holds back every answer by so many milliseconds, which shows what doesn't wait for it. */
const lateness = Number(process.env.LATE ?? 0);
const late = new Set<Promise<void>>();
/** The machine's own, for a test that waits for an answer while its clock stands still. */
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

/** Waits until everything that the school has answered is there, also to what was asked because of it. */
export async function settled() {
  let looks = 0;
  await waitFor(() => {
    looks = late.size ? 0 : looks + 1;
    expect(looks).toBe(2);
  });
}

// Nothing of one test comes to the next.
afterEach(async () => {
  if (late.size) await settled();
});

const all = { errorPolicy: 'all' } as const;
/** In front of a made-up server, whose answers take the way of real ones. */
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

/** Draws a screen in front of a server, and notes what is asked. `saved` is what the phone has kept of an earlier visit. */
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

/** As soon as the control is there and takes a press. */
export const press = async (name: string | RegExp, role: Role = 'button') =>
  fireEvent.press(await screen.findByRole(role, { name, disabled: false, busy: false }));
export const isDisabled = (name: string) =>
  screen.getByRole('button', { name }).props.accessibilityState?.disabled === true;
export const labels = (pattern: RegExp) =>
  screen.queryAllByRole('button', { name: pattern }).map((row) => row.props.accessibilityLabel as string);

/** An answer that comes when it is told to. */
export function later<Answer>(answer: Answer) {
  let come = () => {};
  const promise = new Promise<Answer>((done) => {
    come = () => done(answer);
  });
  return { promise, come };
}
