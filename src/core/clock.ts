import { useEffect, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { useEver } from '@/ui/useEver';
import { kathmanduTodayKey } from './schoolTime';

const MINUTE = 60_000;
const readers = new Set<() => void>();
const turn = () => {
  for (const read of readers) read();
};

let stop = () => {};
/** Turns with the minute, and when the app comes back from where timers stand still. */
function start() {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    timer = setTimeout(
      () => {
        turn();
        wait();
      },
      MINUTE - (Date.now() % MINUTE),
    );
  };
  wait();
  const listener = AppState.addEventListener('change', (state) => state === 'active' && turn());
  stop = () => {
    clearTimeout(timer);
    listener.remove();
  };
}

function subscribe(read: () => void) {
  if (!readers.size) start();
  readers.add(read);
  return () => {
    readers.delete(read);
    if (!readers.size) stop();
  };
}

const minute = () => Math.floor(Date.now() / MINUTE);

/** The time to the minute. */
export const useNow = () => new Date(useSyncExternalStore(subscribe, minute) * MINUTE);

/** The school's day as "YYYY-MM-DD"; it turns at midnight in Kathmandu. */
export const useToday = () => useSyncExternalStore(subscribe, kathmanduTodayKey);

const PATIENCE = 3500;

/** True once something has been waited for too long; false again when it is there. */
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

/** For what stands below something of unknown height: true once that is there or too late, and from then on. */
export function useInTime(isThere: boolean) {
  const tooLong = useTooLong(!isThere);
  return useEver(isThere || tooLong);
}
