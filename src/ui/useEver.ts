import { useState } from 'react';

/** Whether `now` is true or has ever been true, such as for a part of a screen that must stay once it was shown. */
export function useEver(now: boolean) {
  const [ever, setEver] = useState(now);
  if (now && !ever) setEver(true);
  return ever || now;
}
