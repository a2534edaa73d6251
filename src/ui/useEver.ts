import { useState } from 'react';

/** Whether `now` is true or has ever been, such as for a part that shall stay on the screen once it was shown. */
export function useEver(now: boolean) {
  const [ever, setEver] = useState(now);
  if (now && !ever) setEver(true);
  return ever || now;
}
