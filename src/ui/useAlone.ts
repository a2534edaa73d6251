import { useRef, useState } from 'react';

/** One piece of work at a time; what comes meanwhile is not begun. The last of the three names the one that runs, if it has a name. */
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
