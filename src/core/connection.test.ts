import { fetchWithin } from './connection';

// An answer comes in parts only in browsers.
jest.mock('@/platform/browser', () => ({ inBrowser: true }));

/**
 * Takes the place of `fetch`. For each request it gets the seconds after which the next part of the answer comes. A part without a time
 * never comes.
 */
function server(...tries: (readonly number[])[]) {
  const asked = jest.fn();
  global.fetch = (async (_: unknown, { signal }: { signal: AbortSignal }) => {
    asked();
    const times = [...(tries.shift() ?? [])];
    const next = () =>
      new Promise<void>((done, failed) => {
        const time = times.shift();
        if (time !== undefined) setTimeout(done, time * 1000);
        signal.addEventListener('abort', () => failed(new Error('Aborted')));
      });
    await next();
    let left = 3;
    const read = async () => {
      if (!left--) return { done: true };
      await next();
      return { done: false, value: new TextEncoder().encode('…').slice(2 - left, 3 - left) };
    };
    return { status: 200, body: { getReader: () => ({ read }) } };
  }) as unknown as typeof fetch;
  return asked;
}

beforeEach(() => jest.useFakeTimers());

// The second value says after how many seconds of silence the request goes out again; 0 is never.
test.each([
  ['a slow answer that is still coming goes on', 15, [[14, 14, 14, 14]], 1, 56, '…'],
  ['a query without an answer goes out a second time', 15, [[], [1, 0, 0, 0]], 2, 16, '…'],
  [
    'the answer to the first request counts, though it comes after the second one went out',
    15,
    [[16, 0, 0, 0], []],
    2,
    16,
    '…',
  ],
  ['a query that gets no answer at all fails', 15, [[], []], 2, 30, 'TimeoutError'],
  ['an answer that stops in the middle fails', 15, [[1, 1]], 1, 17, 'TimeoutError'],
  ['a mutation never goes out a second time', 0, [[]], 1, 15, 'TimeoutError'],
  ['a query that goes out again sooner still waits as long for a slow school', 7.5, [[20, 0, 0, 0], []], 2, 20, '…'],
])('%s', async (_, again, tries, count, seconds, outcome) => {
  const asked = server(...tries);
  const ended = jest.fn();
  const patience = again ? again * 1000 : undefined;
  fetchWithin(15_000, { again: again > 0 })('/graphql', { patience } as RequestInit).then(
    async (answer) => ended(await answer.text()),
    (error) => ended(error.name),
  );
  await jest.advanceTimersByTimeAsync(seconds * 1000 - 1);
  expect(ended).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(10);
  expect(ended).toHaveBeenCalledWith(outcome);
  await jest.advanceTimersByTimeAsync(100_000);
  expect(asked).toHaveBeenCalledTimes(count);
});
