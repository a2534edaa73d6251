export const pause = (time: number) => new Promise<void>((done) => setTimeout(done, time));

/** Makes a queue: a function that runs the pieces of work that it gets one after the other. A failed one doesn't stop the next. */
export function makeQueue() {
  let turn: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Result | Promise<Result>): Promise<Result> => {
    const result = turn.then(work);
    turn = result.catch(() => {});
    return result;
  };
}

/** Gives the result of `work`, or fails when that takes longer than `time` milliseconds. */
export async function within<Result>(work: Promise<Result>, time: number, message?: string) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, failed) => {
    timer = setTimeout(() => failed(new Error(message)), time);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}
