import { useEffect, useRef } from 'react';

/** Whether what uses it is still on the screen, for answers that come late. */
export function useIsHere() {
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);
  return isHere;
}
