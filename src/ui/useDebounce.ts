import { useEffect, useState } from 'react';

/** The value once it has stood still for `time` milliseconds: what a search box asks for. */
export function useDebounce<Value>(value: Value, time: number) {
  const [still, setStill] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setStill(value), time);
    return () => clearTimeout(timer);
  }, [value, time]);
  return still;
}
