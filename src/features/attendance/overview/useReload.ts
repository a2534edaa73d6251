import { useEffect, useRef } from 'react';
import { LOOK, noteChange } from '@/data/changes';
import { pause, within } from '@/platform/turns';

/**
 * Gives a function that runs `load` after a change, and resolves when the load has ended or failed. Changes that quickly follow one another
 * share one load. A change during a load starts a second load, since the first answer may be from before the change. When this screen
 * closes, the screens below load again too.
 */
export function useReload(load: () => Promise<unknown>) {
  const running = useRef<Promise<unknown>>(Promise.resolve());
  const next = useRef<Promise<unknown>>(null);
  const changed = useRef(false);
  useEffect(
    () => () => {
      if (changed.current) noteChange();
    },
    [],
  );
  return () => {
    changed.current = true;
    next.current ??= Promise.all([running.current, pause(100)]).then(() => {
      next.current = null;
      running.current = within(load(), LOOK).catch(() => {});
      return running.current;
    });
    return next.current;
  };
}
