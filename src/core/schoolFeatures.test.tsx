/*
 * Checks which tiles show for a school's features, first in the plain filter and then in the hook
 * with a real Apollo client. The fake server holds each request until the test answers it, so the
 * states in between can be seen. The hook's last answer lives outside the client and is shared by
 * these tests, which is why each hook test starts a new sign-in.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Observable } from 'rxjs';
import { GET_SCHOOL_SERVICES } from '@/api/shared';
import { nextSignIn } from '@/data/signIn';
import { filterByModuleAccess, type ModuleItem, normalizeModuleId, useSchoolServices } from './schoolFeatures';

// Only one number is cut off the end: "_010" goes, but "_010_2" still leaves "_010", which matches
// nothing. Capitals count, and the beginning of a code is not enough.
test.each([
  ['VORTANIS-students-list', true],
  ['VORTANIS-students-list_010', true],
  ['VORTANIS-students-list_010_2', false],
  ['VORTANIS-Students-list', false],
  ['VORTANIS-students', false],
  ['', true],
  [undefined, true],
])('a tile with the code %s shows: %s', (moduleId, shows) => {
  // The filter normalizes only the tile's code, so the enabled codes must be normalized
  // beforehand.
  const enabled = ['VORTANIS-students-list_7', 'VORTANIS-lunch'].map(normalizeModuleId);
  expect(filterByModuleAccess([{ moduleId } as ModuleItem], enabled)).toHaveLength(shows ? 1 : 0);
});

const all = { errorPolicy: 'all' } as const;

/** A server that answers when the test says so. */
function school() {
  const waiting: ((codes: string[] | null | Error) => void)[] = [];
  const link = new ApolloLink(
    () =>
      new Observable((observer) => {
        waiting.push((codes) => {
          if (codes instanceof Error) return observer.error(codes);
          observer.next({ data: { getSchoolServices: codes } });
          observer.complete();
        });
      }),
  );
  const client = new ApolloClient({
    link,
    cache: new InMemoryCache(),
    defaultOptions: { watchQuery: all, query: all, mutate: all },
  });
  const open = async () => {
    const wrapper = ({ children }: { children: ReactNode }) => (
      <ApolloProvider client={client}>{children}</ApolloProvider>
    );
    const { result } = await renderHook(() => useSchoolServices(), { wrapper });
    // Reads the hook's result at each call, so one opened screen can be checked again after every
    // step.
    return () => {
      const { loading, error, hasModule, filterByModuleAccess } = result.current;
      // Three tiles mean that nothing is filtered yet, two that one of the features is known, and
      // one that only the tile without a code is left.
      const tiles = filterByModuleAccess([{ moduleId: 'VORTANIS-lunch' }, { moduleId: 'VORTANIS-hostel' }, {}]);
      return [tiles.length, loading ? 'loading' : error ? 'failed' : 'quiet', hasModule('VORTANIS-lunch')];
    };
  };
  const answer = (codes: string[] | null | Error) =>
    act(async () => {
      // Taking the whole list out first leaves any request made meanwhile for the next answer.
      for (const give of waiting.splice(0)) give(codes);
    });
  return { client, open, answer };
}

test('every tile shows until the first answer, and the last answer outlives resets, failures and other screens', async () => {
  nextSignIn();
  const { client, open, answer } = school();
  const home = await open();
  // Before an answer the two checks differ: every tile shows, yet `hasModule` says false.
  expect(home()).toEqual([3, 'loading', false]);
  await answer(new TypeError('offline'));
  expect(home()).toEqual([3, 'failed', false]);

  // The refetch can't end before the test answers, so its promise is not awaited.
  await act(async () => void client.refetchQueries({ include: 'active' }));
  expect(home()).toEqual([3, 'loading', false]);
  await answer(['VORTANIS-lunch']);
  expect(home()).toEqual([2, 'quiet', true]);

  await act(async () => void client.resetStore().catch(() => {}));
  // This screen opens after the reset and has no answer of its own, so it shows the shared one.
  const menu = await open();
  expect([home(), menu()]).toEqual([
    [2, 'quiet', true],
    [2, 'quiet', true],
  ]);
  await answer(new TypeError('offline'));
  expect([home(), menu()]).toEqual([
    [2, 'quiet', true],
    [2, 'quiet', true],
  ]);

  await act(async () => void client.refetchQueries({ include: 'active' }));
  // An empty list is an answer too and replaces the old one, unlike a failure.
  await answer([]);
  expect([home(), menu()]).toEqual([
    [1, 'quiet', false],
    [1, 'quiet', false],
  ]);
});

test('the next person begins without an answer, and an answer in the saved data counts at once', async () => {
  nextSignIn();
  const first = school();
  const home = await first.open();
  await first.answer(['VORTANIS-lunch']);
  // The client still holds the old data, but it was noted under the earlier sign-in number and no
  // longer counts. Nothing is being loaded, hence "quiet".
  await act(async () => void nextSignIn());
  expect(home()).toEqual([3, 'quiet', false]);

  const second = school();
  const next = await second.open();
  expect(next()).toEqual([3, 'loading', false]);

  const third = school();
  third.client.writeQuery({ query: GET_SCHOOL_SERVICES, data: { getSchoolServices: ['VORTANIS-hostel'] } });
  // This server never answers: the codes come from the cache, and known codes hide the loading.
  expect((await third.open())()).toEqual([2, 'quiet', false]);
});
