import { useEffect, useState } from 'react';

/** The last value that stayed the same for `time` milliseconds, so that a search doesn't ask the server after each letter. */
export function useDebounce<Value>(value: Value, time: number) {
  const [still, setStill] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setStill(value), time);
    return () => clearTimeout(timer);
  }, [value, time]);
  return still;
}
