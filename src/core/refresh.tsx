import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { lostReload } from '@/data/changes';
import { line } from '@/data/line';
import { signInNumber } from '@/data/signIn';
import { watchConnection } from '@/platform/network';
import { pause } from '@/platform/turns';
import { Offline } from '@/ui/Note';
import { toast } from '@/ui/toast';
import { useAlone } from '@/ui/useAlone';
import { retryPictures } from '@/ui/useBroken';
import { cache } from './cache';
import { client as appClient } from './client';
import { watchClock } from './clock';
import { kathmanduTodayKey } from './schoolTime';
import { yearChanges } from './years';

const THROTTLE = 30_000;

const NetworkContext = createContext({ isOnline: true });
export const useNetworkStatus = () => useContext(NetworkContext);

/**
 * Knows whether the app is online. Loads what is on screen again when the connection or the person comes back, and when a new day begins:
 * until then the screens show the day before, and the school may have entered its next year.
 */
export function NetworkProvider({ children }: { children: ReactNode }) {
  const client = useApolloClient();
  const [isOnline, setOnline] = useState(true);
  const online = useRef(true);
  const last = useRef(0);

  useEffect(() => {
    let later: ReturnType<typeof setTimeout> | undefined;
    /** The day of the last reload. */
    let day = kathmanduTodayKey();
    const isInFront = () => online.current && AppState.currentState === 'active';
    /** Loads what is on screen again, but at most every 30 seconds: a call that comes earlier waits. */
    function refetch() {
      clearTimeout(later);
      const wait = last.current + THROTTLE - Date.now();
      if (wait > 0) {
        later = setTimeout(() => isInFront() && refetch(), wait);
        return;
      }
      last.current = Date.now();
      day = kathmanduTodayKey();
      retryPictures();
      client.refetchObservableQueries().catch((error) => console.warn('Background refetch failed:', error));
    }
    // On a new day this waits until the screens have turned to it. Otherwise they would ask for the day before once more.
    const unwatchClock = watchClock(() =>
      pause(50).then(() => day !== kathmanduTodayKey() && isInFront() && refetch()),
    );
    const unwatch = watchConnection((connected, reachable) => {
      line.isCut = !connected;
      const now = connected && reachable !== false;
      const back = now && !online.current;
      online.current = now;
      setOnline(now);
      if (back) refetch();
    });
    const listener = AppState.addEventListener('change', () => isInFront() && day === kathmanduTodayKey() && refetch());
    return () => {
      unwatch();
      unwatchClock();
      listener.remove();
      clearTimeout(later);
    };
  }, [client]);

  return (
    <NetworkContext value={{ isOnline }}>
      <Offline value={!isOnline}>{children}</Offline>
    </NetworkContext>
  );
}

type RefreshValue = { refreshing: boolean; refreshApp: () => Promise<void> };
const RefreshContext = createContext<RefreshValue | undefined>(undefined);

/** Empties the cache and loads everything on screen again. If the server can't be reached, the data from before comes back. */
async function reload() {
  const copy = cache.extract();
  const context = () => `${signInNumber()} ${yearChanges()}`;
  const before = context();
  retryPictures();
  try {
    // `resetStore` doesn't throw when a query fails: the error stands in its result. If the server has refused only some of the queries,
    // the reload counts as done, and their screens show the reason.
    const results = (await appClient.resetStore()) ?? [];
    const failures = results.flatMap(({ data, error }) => (error && !data ? error : []));
    const isRefused = failures.length < results.length && failures.every((error) => CombinedGraphQLErrors.is(error));
    if (failures.length && !isRefused) throw failures[0];
  } catch (error) {
    if (context() === before) {
      lostReload.next();
      // Answers that came during the reload, such as one after a change, are newer than the copy.
      const newer = Object.entries(cache.extract()).map(([id, row]) => [id, { ...copy[id], ...row }]);
      cache.restore({ ...copy, ...Object.fromEntries(newer) });
      cache.broadcastWatches();
    }
    throw error;
  }
}

export function RefreshProvider({ children }: { children: ReactNode }) {
  const { isOnline } = useNetworkStatus();
  const [alone, refreshing] = useAlone();

  async function refreshApp() {
    if (!isOnline) return toast('error', "You're offline", 'Showing saved data. Reconnect to refresh.', 2500);
    await alone(() =>
      reload().then(
        () => toast('success', 'Refreshed', 'All data has been updated', 2000),
        () => toast('error', 'Refresh Failed', 'Could not refresh data. Please try again.', 3000),
      ),
    );
  }
  return <RefreshContext value={{ refreshing, refreshApp }}>{children}</RefreshContext>;
}

export function useAppRefresh() {
  const value = useContext(RefreshContext);
  if (!value) throw new Error('useAppRefresh must be used within RefreshProvider');
  return value;
}
