import { useEffect, useState } from 'react';

const PATIENCE = 3500;

/** True once something has been waited for too long; false again when it is there. */
export function useTooLong(waiting: boolean) {
  const [tooLong, setTooLong] = useState(false);
  useEffect(() => {
    if (!waiting) return;
    const timer = setTimeout(() => setTooLong(true), PATIENCE);
    return () => {
      clearTimeout(timer);
      setTooLong(false);
    };
  }, [waiting]);
  return tooLong;
}
