/*
 * Checks that a change stops when its form is left during the look at the server, and goes out
 * when the form stays open. Each way wraps one sending hook around the same `look` promise, which
 * the test resolves by hand, so that leaving surely comes before `begin` is called. The link
 * counts the requests that really go out.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { of } from 'rxjs';
import { CREATE_NOTICE } from '@/api/shared';
import { onDialog, said } from '@/ui/testing';
import { useToast } from '@/ui/toast';
import { type Begin, useBegin } from './begin';
import { useEdit } from './edit';
import { useSend } from './send';
import { useSendOnce } from './sendOnce';

const notice = { input: { title: 'Trip' } as never };
const words = { done: ['Sent'], refused: ['Not sent'] } satisfies Parameters<typeof useSend>[1];
type Way = (look: () => Promise<unknown>) => (begin: Begin) => Promise<unknown>;
/**
 * Each entry is a hook that runs on every render and returns the function that starts the change.
 * The looks give answers that let it go out, so that `begin` is what stops it.
 */
const ways: [string, Way][] = [
  [
    'something new',
    function useNew(look) {
      const [send] = useSendOnce(CREATE_NOTICE, words, { says: () => 'Trip', find: () => look().then(() => []) });
      return (begin) => send(notice, { begin });
    },
  ],
  [
    'a setting',
    function useSetting(look) {
      const [send] = useSend(CREATE_NOTICE, words);
      return (begin) => send(notice, { unchanged: () => look().then(() => true), begin });
    },
  ],
  [
    'a correction',
    function useCorrection(look) {
      const read = (row: object) => look().then(() => row);
      const [save] = useEdit(CREATE_NOTICE, () => notice, words, { read, asSent: (row) => row });
      return (begin) => save({ title: 'Trip' }, { title: 'Tour' }, { begin });
    },
  ],
];

test.each(ways)('leaving a form stops %s as long as it has not gone out', async (_, useWay) => {
  onDialog();
  let sent = 0;
  const all = { errorPolicy: 'all' } as const;
  const client = new ApolloClient({
    link: new ApolloLink(() => {
      sent++;
      return of({ data: { createNotice: { success: true, message: '' } } });
    }),
    cache: new InMemoryCache(),
    defaultOptions: { watchQuery: all, query: all, mutate: all },
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ApolloProvider client={client}>{children}</ApolloProvider>
  );
  const open = () => {
    // Made once for each form, so a rerender keeps the same pending promise.
    const looked = Promise.withResolvers<void>();
    return renderHook(
      ({ isOpen }: { isOpen: boolean }) => {
        return { begin: useBegin(isOpen), looked, send: useWay(() => looked.promise) };
      },
      { wrapper, initialProps: { isOpen: true } },
    );
  };
  for (const how of ['gone', 'closed']) {
    const { result, unmount, rerender } = await open();
    const { begin, looked, send } = result.current;
    let outcome: Promise<unknown> | undefined;
    await act(async () => {
      // The promise is stored, not awaited: it waits for `looked`, which is resolved only after
      // the form is left, so `act` would never end.
      outcome = send(begin);
    });
    await (how === 'gone' ? unmount() : rerender({ isOpen: false }));
    await act(async () => looked.resolve());
    // `begin` throws before the link is reached, so `sent` is still 0 after both rounds, and the
    // last part can expect exactly 1.
    expect([!!(await outcome), sent, said, useToast.getState().shown?.title]).toEqual([false, 0, [], 'Not sent']);
  }
  const { result } = await open();
  await act(async () => {
    // Resolved before the send, which can therefore be awaited here.
    result.current.looked.resolve();
    await result.current.send(result.current.begin);
  });
  await waitFor(() => expect([sent, said]).toEqual([1, ['Sent']]));
});
