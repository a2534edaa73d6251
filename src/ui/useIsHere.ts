import { useEffect, useRef } from 'react';

/** Whether what uses it is still on the screen, for answers that come late. What stays there closed is `open` or not. */
export function useIsHere(open = true) {
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = open;
    return () => {
      isHere.current = false;
    };
  }, [open]);
  return isHere;
}
