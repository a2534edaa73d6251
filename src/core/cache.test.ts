/*
 * Takes the saved cache through two starts of the app on fake timers and mocked stores. Each start
 * loads the modules afresh and restores, then answers go into the cache and the app leaves. The
 * titles in the written texts show, in order, which answers went to the file.
 */
import { parse } from 'graphql';
import { documents, secureStore } from './testing/stores';

jest.mock('@/platform/secureStore', () => require('./testing/stores').secureStore);
jest.mock('@/platform/documents', () => require('./testing/stores').documents);
const write = jest.spyOn(documents.files, 'set');
const saved = () => write.mock.calls.map(([, text]) => text.match(/"title":"(.*?)"/)?.[1]);

const query = parse('{ notices { noticeId title } }');
const pass = (time: number) => jest.advanceTimersByTimeAsync(time);

async function start() {
  // Without the reset, the second start would find `restored` already true. `AppState` is spied on
  // before `./cache` is required, because that module adds its listener while it loads.
  jest.resetModules();
  const { AppState } = require('react-native') as typeof import('react-native');
  const listen = jest.spyOn(AppState, 'addEventListener');
  const { cache, restorePersistedCache } = require('./cache') as typeof import('./cache');
  await restorePersistedCache();
  return {
    cache,
    answer: (title: string) =>
      cache.writeQuery({ query, data: { notices: [{ __typename: 'Notice', noticeId: '1', title }] } }),
    leave: async () => {
      for (const [, hear] of listen.mock.calls) (hear as (state: string) => void)('background');
      await pass(0);
    },
  };
}

test('a changed cache is saved once a minute and in the background, an unchanged one never', async () => {
  jest.useFakeTimers();
  await secureStore.setItemAsync('userDetails', '{"id":"ram"}');
  const first = await start();
  for (let second = 0; second < 150; second++) {
    first.answer(`Notice ${second}`);
    await pass(1_000);
  }
  // The first timer starts at 0 s and fires at 60 s, after the answer of second 59 and before that
  // of second 60.
  expect(saved()).toEqual(['Notice 59', 'Notice 119']);
  await first.leave();
  expect(saved().slice(2)).toEqual(['Notice 149']);
  first.answer('Notice 149');
  await first.leave();
  await pass(120_000);
  expect(saved()).toHaveLength(3);

  const next = await start();
  expect(next.cache.readQuery({ query })).toMatchObject({ notices: [{ title: 'Notice 149' }] });
  next.answer('Notice 149');
  await next.leave();
  expect(saved()).toHaveLength(3);
  next.answer('Notice 150');
  await next.leave();
  expect(saved().slice(3)).toEqual(['Notice 150']);

  // A failed write leaves `kept` undefined, so the same answer is written again at the next leave.
  // The spy records both tries.
  write.mockImplementationOnce(() => {
    throw new Error('No space left on the phone');
  });
  jest.spyOn(console, 'warn').mockImplementation();
  next.answer('Notice 151');
  await next.leave();
  next.answer('Notice 151');
  await next.leave();
  expect(saved().slice(4)).toEqual(['Notice 151', 'Notice 151']);
});
