import { useEffect, useRef } from 'react';

/** A ref that tells whether the component is still on the screen when a late answer comes. A sheet that stays mounted passes `open`. */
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
