import { useRef, useState } from 'react';

/**
 * Runs one piece of work at a time, and ignores calls that come meanwhile. Gives the function that runs the work, whether something is
 * running, and the name of the running work.
 */
export function useAlone() {
  const isRunning = useRef(false);
  const [running, setRunning] = useState<string>();
  async function alone<Result>(work: () => Promise<Result>, name = '') {
    if (isRunning.current) return;
    isRunning.current = true;
    setRunning(name);
    return work().finally(() => {
      isRunning.current = false;
      setRunning(undefined);
    });
  }
  return [alone, running !== undefined, running] as const;
}
