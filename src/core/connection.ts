import { inBrowser } from '@/platform/browser';

export const TOO_LONG = 'The school server takes too long to answer. Please try again.';

const MINUTE = 60_000;

/** The options of `fetch`. `patience` says for how many milliseconds a request waits while nothing comes. */
type Patient = RequestInit & { patience?: number };

/** The text of an answer. `heard` is called for each part that comes; a phone gives all of it at the end. */
async function textOf(response: Response, heard: () => void) {
  const parts = inBrowser ? response.body?.getReader() : undefined;
  if (!parts) return response.text();
  const decoder = new TextDecoder();
  let text = '';
  for (let part = await parts.read(); !part.done; part = await parts.read()) {
    heard();
    text += decoder.decode(part.value, { stream: true });
  }
  return text + decoder.decode();
}

/**
 * Makes a `fetch` that gives up when nothing has come for `patience` milliseconds. (The built-in one of phones never gives up.) As long as
 * parts of an answer come, it waits on. With `again` it sends the request a second time before it gives up, and takes the answer that comes
 * first. A lost connection is always a TypeError here, though phones have errors of many kinds for it.
 */
export const fetchWithin =
  (patience: number, { again = false } = {}): typeof fetch =>
  async (input, { patience: own = patience, ...init }: Patient = {}) => {
    const limit = new AbortController();
    const stop = () => limit.abort();
    init.signal?.addEventListener('abort', stop);
    let timer: ReturnType<typeof setTimeout> | undefined;
    const afterSilence = (then: () => void, time = own) => {
      clearTimeout(timer);
      timer = setTimeout(then, time);
    };
    const heard = () => afterSilence(stop);
    let isTwice = false;

    async function send() {
      const response = await fetch(input, { ...init, signal: limit.signal });
      // A phone gives the text only when all of it has come, so it may take longer.
      afterSilence(stop, inBrowser ? own : MINUTE);
      const text = await textOf(response, heard);
      return new Response(text || null, response);
    }
    try {
      return await new Promise<Response>((done, failed) => {
        let last: Promise<Response>;
        const go = () => {
          const mine = send();
          last = mine;
          mine.then(done, (error) => mine === last && failed(error));
        };
        const goAgain = () => {
          isTwice = true;
          // Both tries together get twice the usual `patience`, even if this request had less and goes out again sooner.
          afterSilence(stop, 2 * patience - own);
          go();
        };
        afterSilence(again ? goAgain : stop);
        go();
      });
    } catch (error) {
      if (init.signal?.aborted) throw error;
      if (limit.signal.aborted) throw Object.assign(new Error(TOO_LONG), { name: 'TimeoutError' });
      throw error instanceof TypeError ? error : new TypeError(String(error), { cause: error });
    } finally {
      clearTimeout(timer);
      init.signal?.removeEventListener('abort', stop);
      // One of the two requests has been answered, so the other one can stop.
      if (isTwice) stop();
    }
  };
