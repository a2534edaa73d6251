import { useEffect, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { useEver } from '@/ui/useEver';
import { kathmanduTodayKey, schoolNow, watchClockLead } from './schoolTime';

const MINUTE = 60_000;
const readers = new Set<() => void>();
const tellReaders = () => {
  for (const read of readers) read();
};

let stop = () => {};
/**
 * Calls all `readers` at each full minute, when the app comes back to the front, since timers stand still in the background, and when the
 * app learns that this device's clock is wrong.
 */
function start() {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    timer = setTimeout(
      () => {
        tellReaders();
        wait();
      },
      MINUTE - (schoolNow().getTime() % MINUTE),
    );
  };
  wait();
  const listener = AppState.addEventListener('change', (state) => state === 'active' && tellReaders());
  const unfollow = watchClockLead(tellReaders);
  stop = () => {
    clearTimeout(timer);
    unfollow();
    listener.remove();
  };
}

/** Calls `read` at the moments that `start` names. Gives the function that ends this. */
export function watchClock(read: () => void) {
  if (!readers.size) start();
  readers.add(read);
  return () => {
    readers.delete(read);
    if (!readers.size) stop();
  };
}

const minute = () => Math.floor(schoolNow().getTime() / MINUTE);

/** The present time to the minute, by the school's clock. The component is drawn again when the minute changes. */
export const useNow = () => new Date(useSyncExternalStore(watchClock, minute) * MINUTE);

/** The school's day as "YYYY-MM-DD"; it changes at midnight in Kathmandu. */
export const useToday = () => useSyncExternalStore(watchClock, kathmanduTodayKey);

const PATIENCE = 3500;

/** True once `waiting` has lasted too long; false again when it ends. */
export function useTooLong(waiting: boolean) {
  const [tooLong, setTooLong] = useState(false);
  useEffect(() => {
    if (!waiting) return;
    const timer = setTimeout(() => setTooLong(true), PATIENCE);
    return () => {
      clearTimeout(timer);
      setTooLong(false);
    };
  }, [waiting]);
  return tooLong;
}

/**
 * Whether to show the part of a screen that stands below something still loading, which would push it down. This becomes true, and stays
 * so, when `isThere` is true or has taken too long.
 */
export function useInTime(isThere: boolean) {
  const tooLong = useTooLong(!isThere);
  return useEver(isThere || tooLong);
}
