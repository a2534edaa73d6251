import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { of, throwError } from 'rxjs';
import { agree, onDialog } from '@/ui/testing';
import { useSendNotice } from './useSendNotice';

test('who may not read the whole board can send a notice again after a lost answer, once asked', async () => {
  onDialog(agree);
  const sent: string[] = [];
  const link = new ApolloLink(({ operationName = '' }) => {
    sent.push(operationName);
    if (operationName !== 'CreateNotice') return of({ data: null, errors: [{ message: 'Forbidden' }] });
    const isFirst = sent.filter((one) => one === operationName).length === 1;
    if (isFirst) return throwError(() => new TypeError('Network request failed'));
    return of({ data: { createNotice: { success: true, message: '' } } });
  });
  const all = { errorPolicy: 'all' } as const;
  const defaultOptions = { watchQuery: all, query: all, mutate: all };
  const client = new ApolloClient({ link, cache: new InMemoryCache(), defaultOptions });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ApolloProvider client={client}>{children}</ApolloProvider>
  );
  const { result } = await renderHook(() => useSendNotice({ refused: ['Not sent'] }), { wrapper });

  const send = () => act(() => result.current[0]({ title: 'Trip' } as never, () => {}));
  expect([await send(), await send()]).toEqual([null, 'Your notice has been sent.']);
});
