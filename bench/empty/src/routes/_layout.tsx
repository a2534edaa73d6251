import { ApolloClient, HttpLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { Stack } from 'expo-router';

const client = new ApolloClient({
  link: new HttpLink({ uri: '/graphql' }),
  cache: new InMemoryCache(),
  defaultOptions: {} as never,
});

export default () => (
  <ApolloProvider client={client}>
    <Stack screenOptions={{ headerShown: false }} />
  </ApolloProvider>
);
