import { useEffect, useRef } from 'react';

/** Tells late answers whether the component is still on the screen. A sheet that remains mounted while it is closed passes `open`. */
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
