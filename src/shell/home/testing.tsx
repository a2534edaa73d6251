// A home in front of a school in memory, for the tests.
import { ApolloClient, ApolloLink, InMemoryCache, type NormalizedCacheObject } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { render } from '@testing-library/react-native';
import type { ComponentProps, ReactElement } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { from } from 'rxjs';
import { AuthContext } from '@/core/auth';
import { RefreshProvider } from '@/core/refresh';

type Auth = NonNullable<ComponentProps<typeof AuthContext>['value']>;
export type Answers = Record<string, unknown>;

const phone = { frame: { x: 0, y: 0, width: 360, height: 800 }, insets: { top: 0, right: 0, bottom: 0, left: 0 } };

/**
 * Answers by root field, which may change while the home is open. An error is the server's own refusal, and where nothing stands
 * the connection is lost. `saved` is what the phone has kept of an earlier visit.
 */
export async function openHome(
  home: ReactElement,
  answers: Answers,
  { user = {}, saved = {} }: { user?: object; saved?: NormalizedCacheObject } = {},
) {
  const asked: { operation: string; variables: object }[] = [];
  const link = new ApolloLink(({ operationName = '', variables, query }) => {
    asked.push({ operation: operationName, variables });
    return from(
      (async () => {
        const [definition] = query.definitions;
        const fields = definition?.kind === 'OperationDefinition' ? definition.selectionSet.selections : [];
        const name = fields[0]?.kind === 'Field' ? fields[0].name.value : '';
        const given = await answers[name];
        if (given === undefined) throw new TypeError('Network request failed');
        if (given instanceof Error) return { data: null, errors: [{ message: given.message }] };
        return { data: { [name]: given } };
      })(),
    );
  });
  const all = { errorPolicy: 'all' } as const;
  const cache = new InMemoryCache().restore(saved);
  const client = new ApolloClient({
    link,
    cache,
    defaultOptions: { watchQuery: all, query: all, mutate: all },
  });
  const view = await render(
    <SafeAreaProvider initialMetrics={phone}>
      <ApolloProvider client={client}>
        <AuthContext value={{ isAuthenticated: true, userDetails: user } as unknown as Auth}>
          <RefreshProvider>{home}</RefreshProvider>
        </AuthContext>
      </ApolloProvider>
    </SafeAreaProvider>,
  );
  return { ...view, client, cache, asked };
}
