import { useEffect, useEffectEvent, useState } from 'react';
import { Image } from 'react-native';
import { Subject } from 'rxjs';

const again = new Subject<void>();
/** Asks again for the pictures on the screen that could not be loaded. */
export const retryPictures = () => again.next();

/**
 * Whether a picture can't be loaded, and the function for its `onError`. After `retryPictures` it counts as broken until it has arrived, so
 * that what stands in its place doesn't flicker. `tell` learns of each change.
 */
export function useBroken(uri: string | null | undefined, tell?: (isBroken: boolean) => void) {
  const [broken, setBroken] = useState<string>();
  const isBroken = !!uri && uri === broken;
  function note(address: string, isLost: boolean) {
    setBroken(isLost ? address : undefined);
    tell?.(isLost);
  }
  const noteArrival = useEffectEvent((address: string) => note(address, false));
  useEffect(() => {
    if (!isBroken) return;
    const tries = again.subscribe(() => {
      Image.prefetch(uri).then(
        () => tries.closed || noteArrival(uri),
        () => {},
      );
    });
    return () => tries.unsubscribe();
  }, [isBroken, uri]);
  return [isBroken, () => note(uri ?? '', true)] as const;
}
