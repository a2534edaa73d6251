/*
 * Runs `useSendOnce` on an Apollo client whose link answers from memory: a request raises `sent`
 * and gets whatever `answer` returns or throws. Each case loses the first answer, lets later ones
 * succeed, then compares the outcomes and the number of requests.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Alert } from 'react-native';
import { from } from 'rxjs';
import { CREATE_NOTICE } from '@/api/shared';
import { useSendOnce } from './sendOnce';

let sent = 0;
let answer: () => { success: boolean; message: string };
const lose = () => {
  throw new TypeError('Network request failed');
};
const client = new ApolloClient({
  link: new ApolloLink(() =>
    from(
      (async () => {
        // Counted before `answer()` can throw, so a request whose answer is lost still counts.
        sent++;
        return { data: { createNotice: answer() } };
      })(),
    ),
  ),
  cache: new InMemoryCache(),
  defaultOptions: { watchQuery: { errorPolicy: 'all' }, query: { errorPolicy: 'all' }, mutate: { errorPolicy: 'all' } },
});
const wrapper = ({ children }: { children: ReactNode }) => <ApolloProvider client={client}>{children}</ApolloProvider>;

// The columns after the name are the results of successive looks, the requests expected, and
// whether each call gave an answer. In the last case the first two looks fail and the third finds
// it, so three calls make one request.
test.each([
  ['it has arrived: it counts as sent', [true], 1, [true]],
  ['it has arrived late: it is not sent again', [false, true], 1, [false, true]],
  ['it is not there: it is sent again', [false, false], 2, [false, true]],
  ['nobody knows: it is not sent again until somebody does', [lose, lose, true], 1, [false, false, true]],
])('after a lost answer, when %s', async (name, looks, requests, outcomes) => {
  jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const words = { done: ['Sent'], refused: ['Not sent'] } as never;
  const { result } = await renderHook(() => useSendOnce(CREATE_NOTICE, words), { wrapper });
  [sent, answer] = [0, lose];
  const left = [...looks];
  const isThere = async () => {
    const look = left.shift();
    return typeof look === 'function' ? look() : !!look;
  };
  const got: boolean[] = [];
  for (const _ of outcomes) {
    await act(async () => {
      // The title goes into the key of a lost message: repeats within a case share it, other cases
      // don't.
      const input = { title: name } as never;
      got.push((await result.current[0]({ input }, isThere)) !== null);
    });
    answer = () => ({ success: true, message: '' });
  }
  expect([got, sent]).toEqual([outcomes, requests]);
});
