import { useEffect, useRef } from 'react';
import { LOOK, noteChange } from '@/data/changes';
import { pause, within } from '@/platform/turns';

/**
 * Loads something again after a change. One reload runs at a time: an answer that was on its way before a change doesn't know of it.
 * Changes shortly after one another share the next reload. It ends without a word when it fails. The screens below hear of all changes when this one closes.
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
