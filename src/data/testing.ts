/** Makes a function for tests with random events. It gives a random number below `choices`. The same seed always gives the same numbers. */
export function chance(seed: number) {
  let last = seed * 7919 || 1;
  return (choices: number) => {
    last = (last * 48_271) % 2_147_483_647;
    return last % choices;
  };
}
