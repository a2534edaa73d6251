import { ApolloClient, ApolloLink, HttpLink } from '@apollo/client';
import { LOOK, newestStep, shownStep } from '@/data/changes';
import { answerStep } from './answers';
import { cache, purgePersistedCache } from './cache';
import { GRAPHQL_URL } from './config';
import { fetchWithin } from './connection';
import { authErrorStep, headerStep } from './requestSteps';

const MINUTE = 60_000;
/** A query that gets no answer goes out a second time. A mutation doesn't: it may have arrived, and would be done twice. */
const http = ApolloLink.split(
  ({ operationType }) => operationType === 'query',
  new HttpLink({ uri: GRAPHQL_URL, fetch: fetchWithin(LOOK, { again: true }) }),
  new HttpLink({ uri: GRAPHQL_URL, fetch: fetchWithin(MINUTE) }),
);
export const client = new ApolloClient({
  link: ApolloLink.from([shownStep, newestStep, headerStep, answerStep, authErrorStep, http]),
  cache,
  defaultOptions: {
    watchQuery: { errorPolicy: 'all' },
    query: { errorPolicy: 'all' },
    mutate: { errorPolicy: 'all' },
  },
});

/** Stops the requests that are on their way, and empties the cache in memory and in its file. */
export async function forceClearClientCache() {
  try {
    await client.clearStore();
  } catch (error) {
    console.warn('Could not clear the data:', error);
  }
  await purgePersistedCache();
}

// Apollo's types know the default options above only if they are declared here, too (since 4.2).
declare module '@apollo/client' {
  namespace ApolloClient {
    namespace DeclareDefaultOptions {
      interface WatchQuery {
        errorPolicy: 'all';
      }
      interface Query {
        errorPolicy: 'all';
      }
      interface Mutate {
        errorPolicy: 'all';
      }
    }
  }
}
