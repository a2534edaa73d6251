export const pause = (time: number) => new Promise<void>((done) => setTimeout(done, time));

/** Runs what it is given one after the other. A failure reaches its own caller and holds up nobody. */
export function makeQueue() {
  let turn: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Result | Promise<Result>): Promise<Result> => {
    const result = turn.then(work);
    turn = result.catch(() => {});
    return result;
  };
}

/** Fails when the work takes longer. */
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
