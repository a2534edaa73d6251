export const TOO_LONG = 'The school server takes too long to answer. Please try again.';

/** A request that may take longer than others says so. */
type Patient = RequestInit & { patience?: number };

/**
 * `fetch` that gives up after `patience` milliseconds, since a phone's own waits for ever. A lost connection is a TypeError, as in
 * browsers: phones have errors of many kinds for it.
 */
export const fetchWithin =
  (patience: number): typeof fetch =>
  async (input, { patience: own = patience, ...init }: Patient = {}) => {
    const limit = new AbortController();
    const timer = setTimeout(() => limit.abort(), own);
    const stop = () => limit.abort();
    init.signal?.addEventListener('abort', stop);
    try {
      const response = await fetch(input, { ...init, signal: limit.signal });
      const text = await response.text();
      return new Response(text || null, response);
    } catch (error) {
      if (init.signal?.aborted) throw error;
      if (limit.signal.aborted) throw Object.assign(new Error(TOO_LONG), { name: 'TimeoutError' });
      throw error instanceof TypeError ? error : new TypeError(String(error), { cause: error });
    } finally {
      clearTimeout(timer);
      init.signal?.removeEventListener('abort', stop);
    }
  };
