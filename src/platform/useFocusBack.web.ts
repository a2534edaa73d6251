import { useEffect, useState } from 'react';

/** What had the focus before a window was first drawn has it again afterwards, also when a field of the window takes it at once. */
export function useFocusBack() {
  const [before] = useState(() => document.activeElement as HTMLElement | null);
  useEffect(() => () => before?.focus({ preventScroll: true }), [before]);
}
