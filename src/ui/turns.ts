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
