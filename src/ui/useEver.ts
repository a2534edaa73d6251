import { useState } from 'react';

/** True from the first time on: what has once been shown or made room for stays, whatever comes later. */
export function useEver(now: boolean) {
  const [ever, setEver] = useState(now);
  if (now && !ever) setEver(true);
  return ever || now;
}
