// A school in memory for the tests of the calendars, in Nepal on a day of their choice. Comes before what it tests: the
// table of years begins and ends at midnight in the zone in which it is loaded.
import { runInThisContext } from 'node:vm';
import { ApolloClient, ApolloLink, InMemoryCache, Observable } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { render } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { answerStep, typePolicies } from '@/core/client';
import { ToastHost } from '@/ui/toast';

// Jest's own `process.env` is a copy that dates never look at.
export const setZone = (zone: string) => runInThisContext(`process.env.TZ = '${zone}'`);
const before = Intl.DateTimeFormat().resolvedOptions().timeZone;
setZone('Asia/Kathmandu');
afterAll(() => setZone(before));

export const setNow = (text: string) => jest.useFakeTimers({ now: new Date(text) });

const phone = { frame: { x: 0, y: 0, width: 360, height: 800 }, insets: { top: 24, right: 0, bottom: 16, left: 0 } };

type Answer = object | Error;
type Answers = Record<string, (variables: Record<string, unknown>) => Answer | Promise<Answer>>;

/** Draws a screen in front of a server with these answers, and counts what is asked. */
export async function open(screen: ReactElement, answers: Answers = {}) {
  const requests: [string, Record<string, unknown>][] = [];
  const link = new ApolloLink(
    ({ operationName = '', variables }) =>
      new Observable((observer) => {
        requests.push([operationName, variables]);
        let wanted = true;
        const reply = async () => answers[operationName]?.(variables) ?? new Error(`No answer to ${operationName}`);
        reply().then((answer) => {
          if (!wanted) return;
          if (answer instanceof Error) return observer.error(answer);
          observer.next({ data: answer as Record<string, unknown> });
          observer.complete();
        });
        return () => {
          wanted = false;
        };
      }),
  );
  const all = { errorPolicy: 'all' } as const;
  const client = new ApolloClient({
    link: answerStep.concat(link),
    cache: new InMemoryCache({ typePolicies }),
    defaultOptions: { watchQuery: all, query: all, mutate: all },
  });
  const view = await render(
    <SafeAreaProvider initialMetrics={phone}>
      <ApolloProvider client={client}>
        {screen}
        <ToastHost />
      </ApolloProvider>
    </SafeAreaProvider>,
  );
  const asked = (operation: string) => requests.filter(([name]) => name === operation).map(([, sent]) => sent);
  return { ...view, client, asked };
}
