import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { clientOf } from '@/common/testing';
import { agree, onDialog } from '@/ui/testing';
import { useSendNotice } from './useSendNotice';

test('who may not read the whole board can send a notice again after a lost answer, once asked', async () => {
  onDialog(agree);
  const sent: string[] = [];
  const client = clientOf(({ operationName = '' }) => {
    sent.push(operationName);
    if (operationName !== 'CreateNotice') return { data: null, errors: [{ message: 'Forbidden' }] };
    const isFirst = sent.filter((one) => one === operationName).length === 1;
    if (isFirst) throw new TypeError('Network request failed');
    return { data: { createNotice: { success: true, message: '' } } };
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ApolloProvider client={client}>{children}</ApolloProvider>
  );
  const { result } = await renderHook(() => useSendNotice({ refused: ['Not sent'] }), { wrapper });

  const send = () => act(() => result.current[0]({ title: 'Trip' } as never, () => {}));
  expect([await send(), await send()]).toEqual([null, 'Your notice has been sent.']);
});
